using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A piece of road with places for levels on it, and for scenery beside it.</summary>
[PackSafe]
public sealed class MapNode : MapElementWithBackground
{
    [Authored] private List<Image> _mapPathImages = [];

    /// <summary>One for each level that the piece can hold, from the lower end of the road.</summary>
    [Authored] public List<Box> LevelHolders = [];
    [Authored] public List<MapNodeBackgroundObject> BackgroundObjects = [];

    /// <summary>The places to leave empty first when there are fewer levels.</summary>
    [Authored] public List<Box> RemoveHoldersOrder = [];

    public int LevelsCapacity => LevelHolders.Count;
    public int BackgroundCapacity => BackgroundObjects.Count;

    /// <summary>Leaves places empty until only so many are left.</summary>
    public void DecreaseCapacity(int capacity)
    {
        if (capacity < 0 || capacity > LevelHolders.Count) return;
        var toRemove = LevelHolders.Count - capacity;
        if (RemoveHoldersOrder.Count < toRemove) LevelHolders.RemoveRange(0, toRemove);
        else
            foreach (var holder in RemoveHoldersOrder.Take(toRemove)) LevelHolders.Remove(holder);
    }

    public MapLevel CreateLevelObject(MapLevel template, int index)
    {
        var level = template.Copy(LevelHolders[index]);
        level.Node.Active = true;
        return level;
    }

    /// <summary>Null past the last one.</summary>
    public MapNodeBackgroundObject? GetBackgroundObject(int index) => BackgroundObjects.ElementAtOrDefault(index);

    public void SetPathColor(Color color)
    {
        foreach (var image in _mapPathImages) image.Color = color;
    }

    public void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        foreach (var part in BackgroundObjects) part.OnRotate(orientation);
    }
}
