using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// Windows and macOS don't return from <see cref="Poll"/> while the player moves the window or pulls at its edge. All they let through is that
/// a picture is wanted, in the size that the window has by then.
/// </summary>
public sealed unsafe partial class Window
{
    private GCHandle _self;

    /// <summary>Raised inside <see cref="Poll"/>; whoever hears it draws at once.</summary>
    public event Action? PictureWanted;

    private void WatchPulling()
    {
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&DrawWhilePulled, GCHandle.ToIntPtr(_self));
    }

    private void EndWatching()
    {
        SDL_RemoveEventWatch(&DrawWhilePulled, GCHandle.ToIntPtr(_self));
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool DrawWhilePulled(nint self, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
        {
            var window = (Window)GCHandle.FromIntPtr(self).Target!;
            window.Resized();
            window.PictureWanted?.Invoke();
        }
        return true;
    }
}
