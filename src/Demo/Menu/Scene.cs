namespace KivoChess.Demo;

/// <summary>The demo's scenes, by the names of their templates.</summary>
public enum Scene { MainMenu, Chess, ChessPuzzle, PgnPlayer }
