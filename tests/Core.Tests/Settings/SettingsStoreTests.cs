/*
 * Shows that SettingsStore answers with the default where a stored text cannot be read, and moves
 * that text to the key with ".damaged" added.
 */
namespace KivoChess.Core.Tests.Settings;

public sealed class SettingsStoreTests : WorldTest
{
    [Fact]
    public void Unreadable_settings_are_kept_under_another_key_and_return_the_default()
    {
        var store = new SettingsStore();
        World.TextStore.Set("number", "x");
        World.TextStore.Set("options", """{"Sound":fal""");
        World.TextStore.Set("nothing", "null");
        Assert.Equal(7, store.GetValue("number", 7));
        Assert.True(store.GetValue("options", new Options()).Sound);
        // The text "null" is valid JSON without an object, so the default is returned here too.
        Assert.True(store.GetValue("nothing", new Options()).Sound);
        Assert.Equal(
            ("x", """{"Sound":fal"""),
            (World.TextStore.Get("number.damaged"), World.TextStore.Get("options.damaged"))
        );

        store.SetValue("options", new Options { Sound = false });
        // The damaged number is gone from its own key, so a different default now comes back,
        // while the options can be saved anew.
        Assert.Equal((-1, false), (store.GetValue("number", -1), store.GetValue("options", new Options()).Sound));
        Assert.False(store.HasKey<int>("number"));
    }

    private sealed class Options
    {
        public bool Sound = true;
    }
}
