using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A piece of the path, with places for levels on it and for scenery beside it.</summary>
[PackSafe]
public sealed class MapNode : MapElementWithBackground
{
    [Authored]
    private List<Image> _mapPathImages = [];

    /// <summary>Places for the levels, from the lower end of the path.</summary>
    [Authored]
    public List<Box> LevelHolders = [];

    [Authored]
    public List<MapNodeBackgroundObject> BackgroundObjects = [];

    /// <summary>The order in which places are removed if the piece has fewer levels.</summary>
    [Authored]
    public List<Box> RemoveHoldersOrder = [];

    public int LevelsCapacity => LevelHolders.Count;
    public int BackgroundCapacity => BackgroundObjects.Count;

    /// <summary>Removes places until only this number is left.</summary>
    public void DecreaseCapacity(int capacity)
    {
        if (capacity < 0 || capacity > LevelHolders.Count)
            return;
        var toRemove = LevelHolders.Count - capacity;
        if (RemoveHoldersOrder.Count < toRemove)
            LevelHolders.RemoveRange(0, toRemove);
        else
            foreach (var holder in RemoveHoldersOrder.Take(toRemove))
                LevelHolders.Remove(holder);
    }

    public MapLevel CreateLevelObject(MapLevel template, int index)
    {
        var level = template.Copy(LevelHolders[index]);
        level.Node.Active = true;
        return level;
    }

    /// <summary>Returns a place for scenery, or null if the index is too high.</summary>
    public MapNodeBackgroundObject? GetBackgroundObject(int index) => BackgroundObjects.ElementAtOrDefault(index);

    public void SetPathColor(Color color)
    {
        foreach (var image in _mapPathImages)
            image.Color = color;
    }

    public void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        foreach (var part in BackgroundObjects)
            part.OnRotate(orientation);
    }
}
