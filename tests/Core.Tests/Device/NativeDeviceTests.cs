/*
 * Tests where NativeDevice.PreferredLanguages gets its list: from a registered native plugin if
 * that returns readable JSON, otherwise from the language of the system.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Device;

public sealed class NativeDeviceTests : WorldTest
{
    [Fact]
    public void Languages_come_from_native_code_or_from_the_system()
    {
        Restart(new() { Language = "zh-Hant-TW" });
        // The tag has the script before the country, but Language takes code, country, variant and
        // script. Its text leaves out the empty variant.
        Assert.Equal([new Language("zh", "TW", "", "Hant")], NativeDevice.PreferredLanguages);
        Assert.Equal("zh_TW_Hant", $"{NativeDevice.PreferredLanguages[0]}");

        var languages = new KivoUtils();
        World.Native.Register("com.kivolane.wrappers.KivoUtils", languages);
        Assert.Equal([new("ar", "EG"), new("en")], NativeDevice.PreferredLanguages);
        // JSON that breaks off leads back to the system's language. The change takes effect at
        // once, so the list is not cached.
        languages.Json = """{"Languages":[{"Code":""";
        Assert.Equal("zh", NativeDevice.PreferredLanguages[0].Code);
    }

    private sealed class KivoUtils : NativePlugin
    {
        public string Json =
            """{"Languages":[{"Code":"ar","Country":"EG"},{"Code":"en","Country":"","Variant":"","Script":""}]}""";

        public string GetPreferredLanguages() => Json;
    }
}
