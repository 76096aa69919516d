/*
 * Holds shared timings, colours and easing curves, which controls such as LivesBarHearts read
 * directly. The numbers are compile-time constants, while colours and curves are created once,
 * when the class is initialised.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>Colours and animations that are the same in every theme.</summary>
public static class DesignConstants
{
    /// <summary>
    /// LivesBarHearts multiplies this by a heart's place in the change. From 1 to 3 hearts, index 1
    /// starts at 0 s and index 2 at 0.1 s, so with 0.3 s each the animations overlap and end at 0.4
    /// s.
    /// </summary>
    public const float HeartDelayBetween = 0.1f;
    public const float HeartDecreaseDelay = 0;
    public const float HeartDecreaseDuration = 0.3f;
    public const float HeartIncreaseDelay = 0;
    public const float HeartIncreaseDuration = 0.3f;
    public const float HintCounterDelay = 0;
    public const float HintCounterDuration = 0.2f;

    public static Color KivoBlue { get; } = Color.Parse("#2E86ED");
    public static Color KivoRed { get; } = Color.Parse("#FF3B30");
    public static Color KivoGray2 { get; } = Color.Parse("#ADB6C2");
    public static Color KivoGray3 { get; } = Color.Parse("#C3CBD5");
    public static Color KivoDarkBlue { get; } = Color.Parse("#344861");

    public static Ease CurveLivesBar { get; } = AnimationUtils.CreateCurve(0.23f, 1.25f, 0.54f, 1.5f);
    public static Ease CurveHintCounter { get; } = AnimationUtils.CreateCurve(0.55f, 0.05f, 0.67f, 0.19f);
    public static Ease CurveFadeOut { get; } = AnimationUtils.CreateCurve(0.64f, 0.04f, 0.35f, 1);
    public static Ease CurveSplashScreenIconStart { get; } = AnimationUtils.CreateCurve(0.25f, 0.1f, 0.25f, 1);
    public static Ease CurveSplashScreenIconFadeOut { get; } = AnimationUtils.CreateCurve(0.25f, 0.1f, 0.25f, 1);
}
