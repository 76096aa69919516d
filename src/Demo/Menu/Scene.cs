namespace KivoChess.Demo;

/// <summary>Scenes of the demo. Their names are also the names of their templates.</summary>
public enum Scene
{
    MainMenu,
    Chess,
    ChessPuzzle,
    PgnPlayer,
}
