namespace KivoChess.Core;

/// <summary>Style of the device's status bar: chosen by the system, or for light or dark surroundings.</summary>
public enum StatusBarStyle
{
    Default = 0,
    Light = 1,
    Dark = 2,
}
