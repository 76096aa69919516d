/*
 * Checks the generated containers that turn records into bytes and back. A container has a fixed
 * header, a description of its classes with the type of each field, the number of the record's
 * class, and the content. The description lets a reader skip fields it does not know, so the tests
 * cover exact bytes, round trips and descriptions that do not fit their content.
 * DeserializeContainer returns the record, while the Safe methods return false with an error.
 * Problems that are only reported go to KivoSerializer.ExceptionReporter, which Reports collects.
 */
using System.Text.Json;

namespace KivoChess.Formats.Tests;

public class RecordContainerTests
{
    /// <summary>
    /// The JSON serializer leaves out public fields by default, so without this option two
    /// different records could give the same text and the comparison would prove nothing.
    /// </summary>
    private static readonly JsonSerializerOptions _withFields = new() { IncludeFields = true };

    private static readonly GameSave _afterE4 = new()
    {
        Moves = [new SerializedMove { StartRawValue = 12, EndRawValue = 28 }],
        TimeInSeconds = 60,
        ManualIndex = -1,
        Level = -1,
        Balance = "empty",
    };

    /// <summary>
    /// Uses the ends of number ranges, text beyond ASCII and nested collections. Avoid empty
    /// collections here: they are read back as null and would break the comparison.
    /// </summary>
    private static readonly Everything _everything = new()
    {
        Flag = true,
        Short = 65535,
        Int = uint.MaxValue,
        Long = long.MinValue,
        Large = ulong.MaxValue,
        Mood = Mood.Fierce,
        Bytes = [1, 2, 3],
        Texts = new() { ["title"] = "Schwäbisch 棋 ♞", [""] = "an empty key" },
        Numbers = new() { [7] = 1_700_000_000 },
        Deep = new()
        {
            [-1] =
            [
                [new Inner { Name = "a", Moods = [Mood.Calm, Mood.Fierce] }, new Inner()],
                [new Inner { Name = "b" }],
            ],
        },
        Inner = new Inner { Name = "inner" },
        Names = ["x", "y"],
        Last = "the end",
    };

    [Fact]
    public void Containers_have_exactly_the_format_of_the_files_on_players_disks()
    {
        // The header takes 19 bytes, which is the 0x13 stored in it as the start of the
        // description. Then come the description's length 0x21 = 33, the start of the content part
        // 0x34 = 19 + 33 and the content's length 0x2f = 47, without the class number before it.
        // In the description, 010b means class 1 with 11 fields, followed by pairs of field number
        // and type; d202 is a list of class 2. Changing any of this makes existing saves
        // unreadable.
        Assert.Equal(
            "01"
                + "0100"
                + "0100"
                + "13000000"
                + "2100"
                + "34000000"
                + "2f000000"
                + "010b01d002d20203c904c905d006cc07cc08cc09cc0acc0bd0"
                + "020301cc02cc03cc"
                + "01"
                + "0000"
                + "0100"
                + "0c0000001c00000000000000"
                + "00"
                + "00"
                + "0000"
                + "00000000"
                + "3c000000"
                + "00000000"
                + "ffffffff"
                + "ffffffff"
                + "0500656d707479",
            Hex(GameSaveGeneratedContainer.SerializeContainer(_afterE4))
        );
        Assert.Equal(
            "01" + "0300" + "0100" + "13000000" + "0400" + "17000000" + "02000000" + "040101ca" + "04" + "4f02",
            Hex(HintVisualDataGeneratedContainer.SerializeContainer(new HintVisualData()))
        );
        // Lists and texts that are not set still take two bytes for their count. Compared with the
        // save above, the 12 bytes of the move and the 5 of "empty" are gone: 19 + 33 + 1 + 30 =
        // 83.
        Assert.Equal(83, GameSaveGeneratedContainer.SerializeContainer(new GameSave()).Length);
        Assert.Equal(50, ProgressSaveGeneratedContainer.SerializeContainer(new ProgressSave()).Length);
    }

    [Fact]
    public void Every_type_of_field_is_read_as_it_was_written()
    {
        var read = EverythingGeneratedContainer.DeserializeContainer(
            EverythingGeneratedContainer.SerializeContainer(_everything)
        );

        Assert.Equal(Text(_everything), Text(read));
        static string Text(Everything record) => JsonSerializer.Serialize(record, _withFields);
    }

    [Fact]
    public void Fields_of_a_base_class_are_saved_too()
    {
        byte[] bytes = CupGeneratedContainer.SerializeContainer(
            new Cup
            {
                Id = 7,
                Days = 30,
                IsSeen = true,
            }
        );

        // Class 3 is described with three fields in one list, so inherited fields are numbered
        // together with its own. After the second 03, the class number, come 7, 30 and true.
        Assert.EndsWith(
            "0303" + "01cd" + "02cc" + "03c8" + "03" + "07000000" + "1e000000" + "01",
            Hex(bytes),
            StringComparison.Ordinal
        );
        Assert.Equal(7u, CupGeneratedContainer.DeserializeContainer(bytes).Id);
    }

    [Fact]
    public void Unknown_fields_are_skipped_and_missing_ones_keep_their_defaults()
    {
        byte[] bytes = EverythingGeneratedContainer.SerializeContainer(_everything);

        // The reading class lacks some of the written fields and has one more, Added. Skipping
        // must use the described sizes exactly, or Last would be read from the wrong place. The
        // three extra bytes at the end are ignored.
        var read = EverythingElsewhereGeneratedContainer.DeserializeContainer([.. bytes, 1, 2, 3]);

        Assert.Equal("the end", read.Last);
        Assert.Equal(5, read.Added);
    }

    [Fact]
    public void Empty_texts_and_collections_are_read_as_null()
    {
        var read = GameSaveGeneratedContainer.DeserializeContainer(
            GameSaveGeneratedContainer.SerializeContainer(new GameSave { Balance = "" })
        );

        // A count of zero stands for both null and empty, so code that reads a save must expect
        // null.
        Assert.Null(read.Balance);
        Assert.Null(read.Moves);
    }

    [Fact]
    public void A_missing_element_is_reported_once_and_written_as_a_new_record()
    {
        var reports = Reports(() =>
        {
            byte[] bytes = GameSaveGeneratedContainer.SerializeContainer(new GameSave { Moves = [null!] });
            Assert.Equal(0, GameSaveGeneratedContainer.DeserializeContainer(bytes).Moves.Single().EndRawValue);
        });

        Assert.Equal("[KivoSerializer] NullRef type: \"SerializedMove\"", reports.Single());
    }

    [Fact]
    public void Texts_and_collections_that_are_too_long_are_refused()
    {
        // Counts are stored in two bytes, so 65535 is the largest that fits; 65536 would be
        // written as 0 and lose the content.
        foreach (int length in new[] { 65535, 65536 })
        {
            bool fits = length == 65535;
            Everything[] records =
            [
                new() { Last = new string('x', length) },
                new() { Bytes = new byte[length] },
                new() { Names = new string[length] },
                new() { Numbers = Enumerable.Range(0, length).ToDictionary(i => (uint)i, i => 0UL) },
            ];
            foreach (var record in records)
            {
                Assert.Equal(
                    fits,
                    EverythingGeneratedContainer.SerializeContainerSafe(record, out byte[]? bytes, out var error)
                );
                Assert.Equal(fits, bytes is not null);
                Assert.Equal(fits, error is null);
                // Only checks that the largest allowed sizes can also be read; it would throw
                // otherwise.
                if (fits)
                    EverythingGeneratedContainer.DeserializeContainer(bytes!);
            }
        }
    }

    [Fact]
    public void An_incomplete_container_is_refused()
    {
        byte[] bytes = EverythingGeneratedContainer.SerializeContainer(_everything);

        // The loop leaves out the full length, the only one that is valid.
        for (int length = 0; length < bytes.Length; length++)
            Assert.False(
                EverythingGeneratedContainer.DeserializeContainerSafe(bytes[..length], out _, out _),
                $"{length} bytes"
            );
    }

    // The bytes of a container: the description of its classes, then its content. The first class has number 4. The
    // test adds the bytes before both parts.
    [Theory]
    [InlineData("040101ca | ", "ends too early")]
    [InlineData("050101ca | 4f02", "class 4 is not described")]
    [InlineData("04010909 | ", "unknown type with id: '9'")]
    [InlineData("040109d209 | 0100", "unknown type with id: '9'")]
    [InlineData("04010904 | ", "levels deep")] // a class that contains itself
    [InlineData(
        "040109d204 | 0100010001000100010001000100010001000100010001000100010001000100010001000100010001000100",
        "levels deep"
    )]
    [InlineData(
        "040109d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2d2c9 | 0000",
        "levels deep"
    )]
    [InlineData("040109d20c0c00 | ffff", "more values")] // 65535 records without any bytes
    [InlineData("040109d0 | ffff", "ends too early")]
    [InlineData("040109d2ce | ffff", "ends too early")]
    public void Crafted_descriptions_and_counts_are_refused_with_the_reason(string parts, string why)
    {
        // A description such as 040109d209 reads: class 4, one field, number 9, a list of class 9.
        // HintVisualData writes only field 1, so field 9 has to be skipped by its description
        // alone. That is where missing classes, endless nesting and counts without content must be
        // caught.
        byte[][] container = [.. parts.Split('|').Select(part => Convert.FromHexString(part.Trim()))];
        byte[] header = Convert.FromHexString("01" + "0300" + "0100" + "13000000");
        // The length of the description is stored in two bytes, the second 0, so these
        // descriptions must stay below 256 bytes. The eight zeros replace the start and length of
        // the content, which the reader does not need to reach the expected errors.
        byte[] bytes = [.. header, (byte)container[0].Length, 0, .. new byte[8], .. container[0], 4, .. container[1]];

        Assert.False(HintVisualDataGeneratedContainer.DeserializeContainerSafe(bytes, out var record, out var error));

        Assert.Null(record);
        Assert.Contains(why, error!.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void A_huge_number_of_records_without_bytes_is_refused()
    {
        // Twenty classes, each with 255 fields of the next class, describe 255 to the power of twenty values in a few
        // kilobytes.
        var description = new List<byte> { 4, 1, 9, 10 };
        // Each of the classes 10 to 29 adds 2 + 255 * 2 = 512 bytes. With the 4 before and the 2
        // of the empty class 30, the description has 10,246 bytes, which still fits its two-byte
        // length. Class 30 has no fields, so no value uses up content and only a limit on the
        // number of values can stop the reader.
        for (byte level = 10; level < 30; level++)
            description.AddRange([
                level,
                255,
                .. Enumerable.Repeat(new[] { (byte)1, (byte)(level + 1) }, 255).SelectMany(field => field),
            ]);
        description.AddRange([30, 0]);
        byte[] bytes =
        [
            1,
            .. new byte[8],
            (byte)description.Count,
            (byte)(description.Count >> 8),
            .. new byte[8],
            .. description,
            4,
        ];

        Assert.False(HintVisualDataGeneratedContainer.DeserializeContainerSafe(bytes, out _, out var error));

        Assert.Contains("more values", error!.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void No_memory_is_allocated_for_more_elements_than_the_bytes_can_contain()
    {
        byte[] bytes = ProgressSaveGeneratedContainer.SerializeContainer(new ProgressSave { WinsPerDifficulty = null });
        // Turns the count of the missing collection into 65535 with a single byte left after it.
        // The limit below is under 65535 bytes, so reserving even one byte per claimed element
        // would fail.
        bytes[^3] = bytes[^2] = 0xFF;

        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.False(ProgressSaveGeneratedContainer.DeserializeContainerSafe(bytes, out _, out _));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 60_000);
    }

    [Fact]
    public void Containers_of_another_type_or_version_are_reported_and_refused()
    {
        byte[] hints = HintVisualDataGeneratedContainer.SerializeContainer(new HintVisualData());
        // The first byte is the version of the format; the rest stays valid, so the version alone
        // must cause the refusal.
        byte[] nextFormat = [2, .. hints[1..]];

        var reports = Reports(() =>
        {
            // The class number before the content is 4 for hints and 1 for a GameSave, and this
            // difference is what gets reported.
            Assert.False(GameSaveGeneratedContainer.DeserializeContainerSafe(hints, out _, out _));
            Assert.False(HintVisualDataGeneratedContainer.DeserializeContainerSafe(nextFormat, out _, out _));
        });

        Assert.Equal(
            [
                "GameSaveGeneratedContainer. DeserializeContent. wrong marker. has: 4, wait: 1",
                "[Serializer] Required version not equal to supported. required 2",
            ],
            reports
        );
    }

    [Fact]
    public void A_dictionary_with_a_repeated_key_is_refused()
    {
        byte[] bytes = EverythingGeneratedContainer.SerializeContainer(
            new Everything
            {
                Numbers = new() { [7] = 0, [8] = 0 },
            }
        );
        // Both values are 0, so the last byte 8 is the second key and not part of a value.
        // Changing it to 7 repeats the first key, which no dictionary could have written.
        int second = bytes.AsSpan().LastIndexOf((byte)8);
        bytes[second] = 7;

        Assert.False(EverythingGeneratedContainer.DeserializeContainerSafe(bytes, out _, out var error));
        Assert.Contains("twice", error!.Message, StringComparison.Ordinal);
    }

    private static List<string> Reports(Action work)
    {
        var reports = new List<string>();
        KivoSerializer.ExceptionReporter = (message, _) => reports.Add(message);
        try
        {
            work();
        }
        finally
        {
            // The reporter is static and would outlive the test, so it is cleared even when an
            // assertion inside work throws.
            KivoSerializer.ExceptionReporter = null;
        }
        return reports;
    }

    private static string Hex(byte[] bytes) => Convert.ToHexStringLower(bytes);
}
