using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Moves a row of pages with the finger and tells when that begins and ends. Where the row comes to rest is up to its owner.</summary>
[PackSafe]
public class DragListener : ScrollArea
{
    public event Action? DragStarted, DragEnded;

    public override void OnDragBegin(Pointer pointer)
    {
        base.OnDragBegin(pointer);
        if (!pointer.HandsOn) DragStarted?.Invoke();
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        Stop();
        DragEnded?.Invoke();
    }

    /// <summary>A wheel would leave the row between two pages.</summary>
    public override void OnWheel(Pointer pointer) { }
}
