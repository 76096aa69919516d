/*
 * Checks the enum helpers for flags, for counting bits and for finding a value by its name.
 */
using KivoChess.Core;
using static KivoChess.Core.ScreenUtils;

namespace KivoChess.Spares.Tests;

public sealed class SystemEnumExtTests
{
    [Fact]
    public void HasFlag_returns_true_for_one_common_flag()
    {
        const TypeOfMobileDevice Phones = TypeOfMobileDevice.Phone | TypeOfMobileDevice.PhoneX;
        // Called as a static method, because the HasFlag that enums have would be chosen
        // otherwise, and that one requires all flags.
        Assert.True(SystemEnumExt.HasFlag(Phones, TypeOfMobileDevice.PhoneX));
        Assert.True(SystemEnumExt.HasFlag(TypeOfMobileDevice.PhoneX, Phones));
        Assert.False(SystemEnumExt.HasFlag(Phones, TypeOfMobileDevice.Tablet));
        Assert.False(SystemEnumExt.HasFlag(Phones, default(TypeOfMobileDevice)));

        List<TypeOfMobileDevice> called = [];
        TypeOfMobileDevice.Phone.DoForAllFlags(called.Add);
        // The action is also called for All, a combined value that contains the flag.
        Assert.Equal([TypeOfMobileDevice.Phone, TypeOfMobileDevice.All], called);
        List<Wide> wide = [];
        // The highest bit of a ulong does not fit into a long, so this value must not be converted
        // with an overflow check.
        Wide.Top.DoForAllFlags(wide.Add);
        Assert.Equal([Wide.Top], wide);
    }

    [Fact]
    public void CountBits_counts_the_lowest_bits_and_starts_again_after_the_highest()
    {
        Assert.Equal(
            (4, 32, 2),
            (SystemEnumExt.CountBits(0xFF, 4), SystemEnumExt.CountBits(-1, 32), SystemEnumExt.CountBits(1, 33))
        );
        Assert.Equal((64, 1), (SystemEnumExt.CountBits(-1L, 64), SystemEnumExt.CountBits(1L, 33)));
        Assert.Equal(8, SystemEnumExt.CountBits((byte)0xFF, 32));
    }

    /// <summary>
    /// Enum.Parse would also accept a number or a list of names, but these methods refuse both.
    /// </summary>
    [Theory]
    [InlineData("Tablet", true, true)]
    [InlineData("tablet", false, true)]
    [InlineData("8", false, false)]
    [InlineData("Phone, Tablet", false, false)]
    [InlineData("", false, false)]
    public void Enum_values_are_found_only_by_name(string text, bool exactly, bool inAnyCase)
    {
        if (exactly)
            Assert.Equal(TypeOfMobileDevice.Tablet, text.ParseToEnum<TypeOfMobileDevice>());
        else
            Assert.Throws<ArgumentException>(() => text.ParseToEnum<TypeOfMobileDevice>());
        var value = TypeOfMobileDevice.Phone;
        Assert.Equal(inAnyCase, text.TryParseToEnum(ref value));
        // A failed attempt sets the value to 0 and does not leave Phone in it.
        Assert.Equal(inAnyCase ? TypeOfMobileDevice.Tablet : 0, value);
    }

    [Flags]
    private enum Wide : ulong
    {
        Low = 1,
        Top = 1UL << 63,
    }
}
