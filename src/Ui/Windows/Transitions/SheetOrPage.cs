using KivoChess.Core;

namespace KivoChess.Ui;

/// <summary>
/// Transitions of screens with much content, such as the settings. On tablets these are sheets with the previous screen
/// still visible around them, on phones they are full pages. Usage:
/// <c>manager.Open&lt;T&gt;(SheetOrPage.OpenTransition, SheetOrPage.IsSheet)</c>
/// </summary>
public static class SheetOrPage
{
    /// <summary>Whether the screens are sheets. Sheets have to be opened as popups.</summary>
    public static bool IsSheet => ScreenUtils.IsTablet;

    public static IWindowTransition OpenTransition =>
        IsSheet
            ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New)
            : new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp);

    public static IWindowTransition CloseTransition =>
        IsSheet
            ? new ModalWindowTransition(KivoTransitionType.Back, ModalOpenType.New)
            : new KivoTransition(KivoTransitionType.Back, KivoTransitionDirection.UpToDown);

    /// <summary>From one page to the next, for example from the settings to their details.</summary>
    public static IWindowTransition NextPageTransition =>
        IsSheet
            ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.Change)
            : new KivoTransitionWithFading(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft);

    public static IWindowTransition PreviousPageTransition =>
        IsSheet
            ? new ModalWindowTransition(KivoTransitionType.Back, ModalOpenType.Change)
            : new KivoTransitionWithFading(KivoTransitionType.Back, KivoTransitionDirection.FromLeftToRight);
}
