namespace KivoChess.Core;

/// <summary>How the device's status bar is written: the system's choice, or for light or dark surroundings.</summary>
public enum StatusBarStyle { Default = 0, Light = 1, Dark = 2 }
