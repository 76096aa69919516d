using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Shapes of the mouse pointer. The hand shows that a click does something.</summary>
public enum Cursor
{
    Arrow,
    Hand,
}

public sealed unsafe partial class Window
{
    private SDL_Cursor* _hand;

    /// <summary>
    /// Shape of the mouse pointer while it is over the window. Setting the same shape again costs nothing.
    /// </summary>
    public Cursor Cursor
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (_hand is null)
                // The window library frees it at the end.
                _hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
            SDL_SetCursor(value == Cursor.Hand ? _hand : SDL_GetDefaultCursor());
        }
    }
}
