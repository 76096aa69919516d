namespace KivoChess.Core;

/// <summary>Types of saved files. Each has its own folder.</summary>
public enum FileDataType
{
    GameSave = 0,
    GameContent = 1,
    OpsSave = 2,
    OpsContent = 3,
}
