namespace KivoChess.Native;

/// <summary>State of a full-screen ad. The native side sends these names.</summary>
public enum AdState
{
    noads = 0,
    showing = 1,
    shown = 2,
    cached = 3,
    clicked = 4,
    completed = 5,
    closed = 6,
    idle = 7,
}

public enum CrossPromoState
{
    noAds = 0,
    showing = 1,
    shown = 2,
    closed = 3,
}

public enum KivoBannerPosition
{
    bottom = 0,
    top = 1,
}

public delegate void AdStateEventHandler(AdState state);
public delegate void AdBannerEventHandler(bool show);
public delegate void CrossPromoEventHandler(CrossPromoState state);
