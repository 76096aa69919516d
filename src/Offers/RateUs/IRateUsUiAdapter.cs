using static KivoChess.Offers.RateUsAnalytics;

namespace KivoChess.Offers;

/// <summary>Shows the rating question as one of the game's windows.</summary>
public interface IRateUsUiAdapter
{
    void OpenPopup(RateUsWindowSettings settings);
    void ClosePopup();
}

public sealed record RateUsWindowSettings(
    Action<Placement> OnYes,
    Action<Placement> OnNo,
    Placement Placement,
    RateUsLocalizationFacade LocalizationFacade,
    int SortingOrder
);
