/*
 * Implements two small services for the tournaments: one ignores requests for sounds, the other
 * stores progress objects in the settings under a key made from their type and id.
 */
using KivoChess.Core;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>Plays no sounds, because the other buttons of the game are silent too.</summary>
public sealed class TournamentsSoundsAdapter : ITournamentsSoundsAdapter
{
    public void SoundRequested(TournamnetsSoundPlacement placement) { }
}

/// <summary>Saves the player's progress in each tournament.</summary>
public sealed class TournamentsProgressCollection(IDataProvider dataProvider) : ITournamentsProgressCollection
{
    private const string TournamentsProgressKey = "TournamentsProgress_";

    public T? GetProgress<T>(string id)
        where T : class => dataProvider.GetValue<T?>(KeyOf<T>(id), null);

    public void SetProgress<T>(string id, T progress)
        where T : class => dataProvider.SetValue(KeyOf<T>(id), progress);

    public bool DeleteProgress<T>(string id)
        where T : class
    {
        // Looked up before deleting, because the result tells the caller whether there was
        // anything to delete.
        var exists = dataProvider.HasKey<T>(KeyOf<T>(id));
        if (exists)
            dataProvider.Delete<T>(KeyOf<T>(id));
        return exists;
    }

    /// <summary>
    /// The type's name keeps different progress types with the same id apart: type Foo with id 7
    /// gives FooTournamentsProgress_7. Renaming such a class changes the key, so progress saved
    /// earlier is no longer found.
    /// </summary>
    private static string KeyOf<T>(string id) => typeof(T).Name + TournamentsProgressKey + id;
}
