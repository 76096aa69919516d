/*
 * Saves a pack under a month's key, reads it through KpkResourceManager and then does the same
 * with another pack, to check that a released month is read from the cache again.
 */
using System.Text;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Spares.Tests;

public sealed class KpkResourceManagerTests
{
    [Fact]
    public void A_months_pack_can_be_replaced_after_it_was_released()
    {
        using var run = TestRun.Start(static _ => { });
        var store = new PrefsDataProvider(new GeneralJsonProvider());
        var cache = new DailyChallengeCacheManager(store, new DailyChallengeDataController(new(), store));
        var packs = new KpkResourceManager(cache);
        // Nothing is cached for this month yet, and that must be an error rather than an empty
        // text.
        Assert.Throws<InvalidDataException>(() => packs.GetResourceString("3_2026", "levels"));
        foreach (var text in (string[])["old", "new"])
        {
            cache.Cache.Save(
                "3_2026",
                KpkPackageWriter.Pack(compress: true, [("levels", Encoding.UTF8.GetBytes(text))])
            );
            // A name that is missing from an existing pack gives an empty text, unlike a missing
            // pack.
            Assert.Equal(
                (text, ""),
                (packs.GetResourceString("3_2026", "levels"), packs.GetResourceString("3_2026", "other"))
            );
            // The second round expects "new" under the same key, so the manager may not hold on to
            // the old pack after this call.
            packs.ReleaseResource("3_2026");
        }
    }
}
