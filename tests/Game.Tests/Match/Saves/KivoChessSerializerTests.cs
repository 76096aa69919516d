/*
 * Checks the binary format of the save files from both sides: objects must give the fixed bytes,
 * and damaged or foreign bytes must be refused or repaired. Containers supplies pairs of an object
 * and its expected hex text, which one theory serializes, reads back and serializes again. The
 * other tests change valid output at chosen positions, so their offsets depend on the layout that
 * Containers fixes.
 */
using KivoChess.Chess;

namespace KivoChess.Game.Tests;

/// <summary>
/// Compares saved data with fixed bytes, because players have such files. A new field may only add bytes at their end.
/// Files without the field must still be readable.
/// </summary>
public sealed class KivoChessSerializerTests
{
    private static readonly KivoChessSerializer _serializer = new();

    /// <summary>
    /// The objects are passed as plain object, so the serializer has to choose the format by the
    /// runtime type. Spaces in the hex text only group the bytes and are removed before the
    /// comparison.
    /// </summary>
    public static TheoryData<object, string> Containers =>
        new()
        {
            {
                new GameSave
                {
                    Moves = [new(new(ChessSquare.E2, ChessSquare.E4), ChessPieceType.Pawn)],
                    TimeInSeconds = 60,
                    ManualIndex = -1,
                    Level = -1,
                    Balance = "empty",
                },
                "01 01000100130000002100340000002f000000 010b01d002d20203c904c905d006cc07cc08cc09cc0acc0bd0 020301cc02cc03cc 01"
                    + "0000 01000c0000001c00000000000000 00 00 0000 00000000 3c000000 00000000 ffffffff ffffffff 0500656d707479"
            },
            {
                new GameProfileData
                {
                    // The counters differ from each other, so two exchanged fields would change
                    // the bytes. UndoCount 5, for example, becomes 05000000, with the lowest byte
                    // first.
                    TotalFinishedLevels = 1,
                    TotalSuccessLevels = 2,
                    TotalLevelAttempts = 3,
                    IsTutorialCompleted = true,
                    UndoCount = 5,
                    EmojiAnimationIndex = 6,
                    TotalFinishedGames = 7,
                    TotalSuccessGames = 8,
                },
                "01 0200010013000000120025000000 1d000000 030801cc02cc03cc04c805cc06cc07cc08cc 03 01000000 02000000 03000000 01 05000000 06000000 07000000 08000000"
            },
            { new HintVisualData(), "01 030001001300000004001700000002000000 040101ca 04 4f02" },
            {
                new TutorialData { TutorialStep = 7, TutorialCompleted = true },
                "01 040001001300000006001900000002000000 050201c902c8 05 07 01"
            },
            {
                new HintsReminderData { CaptureTooltipShown = 1, GameNumber = 12 },
                "01 050001001300000008001b00000006000000 060301c902c903cc 06 00 01 0c000000"
            },
            {
                new MatchSave
                {
                    // The avatar takes a single byte, so 36 appears as 24 in hex, while the
                    // counters around it take four bytes each.
                    WinsToEnd = 1,
                    TotalGames = 2,
                    AIWins = 3,
                    PlayerWins = 4,
                    DifficultyType = DifficultyType.Expert,
                    BotAvatarId = 36,
                    GameMode = GameMode.FENDebug,
                    DifficultyOffset = 8,
                    DrawsCount = 9,
                },
                "01 060001001300000014002700000 01e000000 070901cc02cc03cc04cc05c906c907cc08cc09cc 07 01000000 02000000 03000000 04000000 04 24 e7030000 08000000 09000000"
            },
            {
                new GameOptionData { ScoreToWin = 11 },
                "01 070001001300000004001700000004000000 080101cc 08 0b000000"
            },
            {
                new ProgressSave(),
                "01 08000100130000000700 1a000000 17000000 090201d1cc02c9 09 0500 00000000 00000000 00000000 00000000 00000000 01"
            },
            {
                new LevelsData { Version = -1, LevelsConfiguration = [new() { BotDifficulty = 6 }] },
                "01 090001001300000 00b00 1e000000 07000000 0a0201cc02d20b 0b0101c9 0a ffffffff 0100 06"
            },
            {
                new ChallengesData
                {
                    Version = 3,
                    ChallengesConfiguration = [new() { BotDifficulty = 9, ChallengeFen = "8/8" }],
                },
                "01 0b00010013000000 0d00 20000000 0c000000 0c0201cc02d20d 0d0201c902d0 0c 03000000 0100 09 0300382f38"
            },
        };

    [Theory]
    [MemberData(nameof(Containers))]
    public void Saved_files_keep_their_exact_format(object record, string hex)
    {
        var bytes = Convert.FromHexString(hex.Replace(" ", ""));
        // Comparing hex text instead of arrays makes a failure show the whole content.
        Assert.Equal(Convert.ToHexString(bytes), Convert.ToHexString(_serializer.Serialize(record)));
        // The type argument is known only at run time, so the generic method is built by
        // reflection for the type of the record.
        var deserialize = typeof(KivoChessSerializer)
            .GetMethod(nameof(KivoChessSerializer.Deserialize))!
            .MakeGenericMethod(record.GetType());
        // Serializing the result again shows that reading lost no field, without needing equality
        // on the data classes.
        Assert.Equal(bytes, _serializer.Serialize(deserialize.Invoke(_serializer, [bytes, null])));
    }

    [Fact]
    public void Data_of_another_kind_is_rejected_with_a_reason()
    {
        Assert.Equal(
            "unexpected type: System.String",
            Assert.ThrowsAny<Exception>(() => _serializer.Serialize("text")).Message
        );
        // A null has no runtime type, so the message names the type argument instead.
        Assert.Equal(
            "unexpected type: KivoChess.Match.GameSave",
            Assert.ThrowsAny<Exception>(() => _serializer.Serialize<GameSave?>(null)).Message
        );

        // Writing as object works because the value reveals its type. Reading as object fails,
        // because the bytes are only read as the type that the caller names.
        var match = _serializer.Serialize<object>(new MatchSave());
        Assert.ThrowsAny<Exception>(() => _serializer.Deserialize<object?>(match, null));
        // The marker is the byte before the first field: 7 for a MatchSave and 1 for a GameSave,
        // as in Containers. It stops one kind of data from being read as another.
        Assert.Equal(
            "GameSaveGeneratedContainer. DeserializeContent. wrong marker. has: 7, wait: 1",
            Assert.Throws<InvalidDataException>(() => _serializer.Deserialize<GameSave?>(match, null)).Message
        );
        // Empty input makes TryDeserialize return false instead of throwing.
        Assert.False(KivoChessSerializer.TryDeserialize<LevelsData>([], out _, out _));
    }

    [Fact]
    public void Impossible_values_in_saved_data_are_rejected_or_replaced()
    {
        var game = new GameSave { Moves = [new() { StartRawValue = 12, EndRawValue = 28 }] };
        var bytes = _serializer.Serialize(game);
        // Counted from the end, this is the lowest byte of the move's start square. Flipping 0x40
        // turns 12 into 76, beyond the last square, 63. The offset holds only while Balance is
        // empty and no field is added after the moves.
        bytes[^38] ^= 0x40;
        Assert.Contains(
            "off the board",
            Assert.Throws<InvalidDataException>(() => _serializer.Deserialize<GameSave?>(bytes, null)).Message
        );

        // The first 27 bytes end just before the number of counters. The bytes 0, 0 then announce
        // no counters and 4 fills the last field, yet the loaded object must have five zeros, so
        // that each difficulty has its entry.
        var untilCounters = _serializer.Serialize(new ProgressSave())[..27];
        Assert.Equal(
            new int[5],
            _serializer.Deserialize<ProgressSave?>([.. untilCounters, 0, 0, 4], null)!.WinsPerDifficulty
        );
    }
}
