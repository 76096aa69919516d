using KivoChess.Core;

namespace KivoChess.Ui;

/// <summary>
/// How the larger screens come and go: as a card over a tablet's screen, which stays in sight around it, and as a page of their
/// own on a phone. <c>manager.Open&lt;T&gt;(SheetOrPage.Opens, SheetOrPage.IsSheet)</c>
/// </summary>
public static class SheetOrPage
{
    /// <summary>A sheet is opened as a popup.</summary>
    public static bool IsSheet => ScreenUtils.IsTablet;

    public static IWindowTransition OpenTransition => IsSheet
        ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New)
        : new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp);

    public static IWindowTransition CloseTransition => IsSheet
        ? new ModalWindowTransition(KivoTransitionType.Back, ModalOpenType.New)
        : new KivoTransition(KivoTransitionType.Back, KivoTransitionDirection.UpToDown);

    /// <summary>From one page to a further one of the same kind, as from the settings to their details.</summary>
    public static IWindowTransition NextPageTransition => IsSheet
        ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.Change)
        : new KivoTransitionWithFading(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft);

    public static IWindowTransition PreviousPageTransition => IsSheet
        ? new ModalWindowTransition(KivoTransitionType.Back, ModalOpenType.Change)
        : new KivoTransitionWithFading(KivoTransitionType.Back, KivoTransitionDirection.FromLeftToRight);
}
