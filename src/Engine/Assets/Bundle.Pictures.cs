namespace KivoChess.Engine;

/// <summary>This part decodes pictures before they are needed.</summary>
public sealed partial class Bundle
{
    /// <summary>
    /// Decodes all pictures of a downloaded bundle on another thread, because a large map would stop the game for half
    /// a second. A picture that is loaded before this is done is decoded at once. A damaged picture throws only when it
    /// is loaded.
    /// </summary>
    /// <param name="ready">
    /// Called on the main thread in a later frame, unless the bundle has been closed by then.
    /// </param>
    public void PreparePictures(Action ready)
    {
        string[] missing =
        [
            .. _files.Names.Where(file => HasAssetOfType(file, typeof(Picture)) && !_loaded.ContainsKey(file)),
        ];
        _world.RegisterTask(
            Task.Run(() =>
            {
                Dictionary<string, Picture> decoded = [];
                foreach (var file in missing)
                    if (TryDecode(file) is { } picture)
                        decoded[file] = picture;
                _world.Post(() => AddPictures(decoded, ready));
            })
        );
    }

    private Picture? TryDecode(string file)
    {
        try
        {
            return IsTrusted ? null : ReadDownloadedPicture(NameOf(file), Content(file));
        }
        catch (Exception problem) when (problem is AssetException or InvalidDataException)
        {
            return null;
        }
    }

    private void AddPictures(Dictionary<string, Picture> decoded, Action ready)
    {
        var isOpen = IsTrusted || _openCount > 0;
        foreach (var (file, picture) in decoded)
            if (!isOpen || !_loaded.TryAdd(file, picture))
                picture.Dispose();
        if (isOpen)
            ready();
    }
}
