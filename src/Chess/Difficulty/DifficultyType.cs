namespace KivoChess.Chess;

/// <summary>The difficulties among which a player chooses. Saved games keep the number.</summary>
public enum DifficultyType : byte { None, Easy, Medium, Hard, Expert }
