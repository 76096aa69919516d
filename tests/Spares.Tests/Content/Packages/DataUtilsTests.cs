/*
 * Checks that SeparatePath drops the slash at which it splits, leaving an empty folder or name
 * where nothing is there, and that ToAssetsPath leaves a path without "Assets" unchanged.
 */
using KivoChess.Content;

namespace KivoChess.Spares.Tests;

public sealed class DataUtilsTests
{
    [Theory]
    [InlineData("game/Assets/img/a.png", "game/Assets/img", "a.png", "Assets/img/a.png")]
    [InlineData("a.png", "", "a.png", "a.png")]
    [InlineData("img/", "img", "", "img/")]
    [InlineData("/", "", "", "/")]
    public void A_path_is_split_at_its_last_slash_and_cut_at_the_assets(
        string path,
        string folder,
        string name,
        string inAssets
    ) => Assert.Equal(((folder, name), inAssets), (DataUtils.SeparatePath(path), DataUtils.ToAssetsPath(path)));
}
