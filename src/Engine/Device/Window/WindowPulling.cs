using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// This part draws while the player moves or resizes the window. Windows and macOS do not return from <see
/// cref="Poll"/> during that time, and only report that a picture is needed in the current size.
/// </summary>
public sealed unsafe partial class Window
{
    private GCHandle _self;

    /// <summary>Raised inside <see cref="Poll"/>. Listeners have to draw at once.</summary>
    public event Action? DrawRequested;

    private void StartEventWatch()
    {
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&DrawWhileResizing, GCHandle.ToIntPtr(_self));
    }

    private void StopEventWatch()
    {
        SDL_RemoveEventWatch(&DrawWhileResizing, GCHandle.ToIntPtr(_self));
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool DrawWhileResizing(nint self, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
        {
            var window = (Window)GCHandle.FromIntPtr(self).Target!;
            window.OnResized();
            window.DrawRequested?.Invoke();
        }
        return true;
    }
}
