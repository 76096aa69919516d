namespace KivoChess.Chess;

/// <summary>
/// Difficulties that the player can choose. Saved games contain the numbers, so they must not change.
/// </summary>
public enum DifficultyType : byte
{
    None,
    Easy,
    Medium,
    Hard,
    Expert,
}

public static class DifficultyTypeExtension
{
    extension(DifficultyType)
    {
        /// <summary>Converts a saved number. Returns <see cref="DifficultyType.None"/> for an unknown number.</summary>
        public static DifficultyType FromByte(byte value) =>
            value <= (byte)DifficultyType.Expert ? (DifficultyType)value : DifficultyType.None;
    }
}
