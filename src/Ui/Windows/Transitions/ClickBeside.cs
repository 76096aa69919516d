using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Calls an action after clicks beside a sheet, usually to close it. Belongs onto the background of the sheet.
/// </summary>
public sealed class ClickBeside : Component, IClick
{
    private Box _sheet = null!;
    private Action _close = null!;

    public void Init(Box sheet, Action close)
    {
        _sheet = sheet;
        _close = close;
    }

    /// <summary>Returns whether a click began and ended beside the sheet.</summary>
    public static bool IsBeside(Box sheet, Pointer pointer)
    {
        return !IsOnSheet(pointer.PressPosition) && !IsOnSheet(pointer.Position);

        bool IsOnSheet(Vector2 at) => sheet.Rect.Contains(sheet.ToLocal(sheet.World.Camera.FromPixels(at)));
    }

    void IClick.OnClick(Pointer pointer)
    {
        if (IsBeside(_sheet, pointer))
            _close();
    }
}
