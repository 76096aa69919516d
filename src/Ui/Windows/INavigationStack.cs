namespace KivoChess.Ui;

/// <summary>The open windows of one manager, with all methods that change their order.</summary>
public interface INavigationStack<TWindow>
    where TWindow : class
{
    /// <summary>Called for each window that is no longer visible.</summary>
    WindowEventHandler? WindowClosed { get; set; }

    TWindow? GetTop();
    bool IsOpened<T>()
        where T : class, TWindow;
    bool IsTopPopup();
    T? Push<T>(bool isPopup, IWindowTransition? transition)
        where T : class, TWindow;
    T? Push<T, TValue>(TValue value, bool isPopup, IWindowTransition? transition)
        where T : class, TWindow;
    T? BackToSelectedWindow<T>(IWindowTransition? transition)
        where T : class, TWindow;
    TWindow? Pop(IWindowTransition? transition, bool withOpenPrevious);
    TWindow? Pop(int count, IWindowTransition? transition);
    bool Close<T>(bool withOpenPrevious)
        where T : class, TWindow;
    void CloseAll();
    void Unload(TWindow? controller);
    void Unload();
}
