namespace KivoChess.Chess;

/// <summary>The difficulties among which a player chooses. Saved games keep the number.</summary>
public enum DifficultyType : byte { None, Easy, Medium, Hard, Expert }

public static class DifficultyTypeExtension
{
    extension(DifficultyType)
    {
        /// <summary>Reads a saved number; one that means nothing is no difficulty.</summary>
        public static DifficultyType FromByte(byte value) => value <= (byte)DifficultyType.Expert ? (DifficultyType)value : DifficultyType.None;
    }
}
