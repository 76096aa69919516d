namespace KivoChess.Core;

/// <summary>What a file store is for, which decides where it lies.</summary>
public enum FileDataType
{
    GameSave = 0,
    GameContent = 1,
    OpsSave = 2,
    OpsContent = 3,
}
