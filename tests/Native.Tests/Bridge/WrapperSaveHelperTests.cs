/*
 * Checks how WrapperSaveHelper keeps a value in two files, 0.bytes and 1.bytes, which are written
 * in turn so that one older copy survives. The tests save through the helper, then damage a file
 * or change its date and read again. Read gives the result and the bytes as one text, with a dash
 * for null.
 */
using System.Text;

namespace KivoChess.Native.Tests;

public sealed class WrapperSaveHelperTests : IDisposable
{
    private const string Key = "value";
    private readonly Phone _phone = new();

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void The_older_copy_is_read_if_the_newest_is_damaged()
    {
        // A value that was never saved is no failure: the result is true and the bytes are null.
        Assert.Equal("true -", Read());
        foreach (var (value, slot) in (ReadOnlySpan<(string, int)>)[("a", 0), ("b", 1), ("c", 0), ("d", 1)])
        {
            Save(value);
            Assert.Equal($"true {value}", Read());
            Assert.Equal(value, File.ReadAllText(Slot(slot)));
        }
        // Slot 1 held "d", the newest value. Emptied, it is reported once as no_data, and "c" from
        // slot 0 is returned.
        File.WriteAllBytes(Slot(1), []);
        Assert.Equal("true c", Read());
        Assert.Contains("\"reason\":\"no_data\",\"object\":\"1.bytes\"", Assert.Single(_phone.Events));

        WrapperSaveHelper.Save(Key, []);
        Assert.Equal("false -", Read());
        WrapperSaveHelper.Delete("unknown");
        Assert.Contains("\"message\":\"Delete. ", _phone.Events[^1]);
    }

    [Fact]
    public void The_newest_copy_is_read_even_if_the_older_one_has_a_later_date()
    {
        Save("a");
        File.SetLastWriteTimeUtc(Slot(0), new(2038, 1, 18));
        // These calls go around the Save method below, because it would set new file dates and
        // undo the one in 2038.
        foreach (var value in (string[])["b", "c", "d"])
        {
            WrapperSaveHelper.Save(Key, Encoding.UTF8.GetBytes(value));
            Assert.Equal($"true {value}", Read());
        }
    }

    [Fact]
    public void Dates_can_be_saved_and_other_bytes_are_not_read_as_a_date()
    {
        Assert.True(WrapperSaveHelper.TryToRead(Key, out DateTime date));
        Assert.Equal(default, date);
        var now = new DateTime(2026, 3, 19, 12, 0, 0, DateTimeKind.Local);
        WrapperSaveHelper.Save(Key, now);
        Assert.True(WrapperSaveHelper.TryToRead(Key, out date));
        Assert.Equal((now, now.Kind), (date, date.Kind));
        // Three bytes are too few for a 64-bit number. The eight bytes, lowest first, are
        // 0x3FFFFFFFFFFFFFFF, which is more ticks than DateTime.MaxValue has.
        foreach (
            byte[] bytes in (byte[][])
                [
                    [1, 2, 3],
                    [255, 255, 255, 255, 255, 255, 255, 63],
                ]
        )
        {
            WrapperSaveHelper.Save(Key, bytes);
            Assert.False(WrapperSaveHelper.TryToRead(Key, out date));
        }
    }

    private static string Slot(int slot) => Path.Combine(WrapperSaveHelper.GetDirectory(Key), $"{slot}.bytes");

    /// <summary>
    /// Saves a value. Makes the older of the two files another minute older, because some disks round the time.
    /// </summary>
    private static void Save(string value)
    {
        WrapperSaveHelper.Save(Key, Encoding.UTF8.GetBytes(value));
        foreach (var slot in (int[])[0, 1])
            if (File.Exists(Slot(slot)))
                File.SetLastWriteTimeUtc(Slot(slot), File.GetLastWriteTimeUtc(Slot(slot)).AddMinutes(-1));
        // The file just written is recognised by its content, so the new value must differ from
        // the one in the other slot. Otherwise slot 0 could get the newest date by mistake.
        var written = Array.Find([Slot(0), Slot(1)], path => File.Exists(path) && File.ReadAllText(path) == value)!;
        File.SetLastWriteTimeUtc(written, DateTime.UtcNow);
    }

    private static string Read() =>
        $"{(WrapperSaveHelper.TryToRead(Key, out byte[]? bytes) ? "true" : "false")} {(bytes is null ? "-" : Encoding.UTF8.GetString(bytes))}";
}
