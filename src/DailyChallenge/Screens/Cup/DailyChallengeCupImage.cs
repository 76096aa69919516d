using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

public enum DailyChallengeToastType
{
    error = 0,
    offline = 1,
}

/// <summary>
/// Shows a month's cup. Until its picture is loaded, there is a placeholder, with an icon on it if there is no
/// connection. The picture is requested again when the connection returns, or when new months or awards are known.
/// </summary>
public sealed class DailyChallengeCupImage : Component
{
    private const float FadeSeconds = 0.3f;
    private const float SecondsBetweenInternetChecks = 1;
    private const float MaxWaitSeconds = 6;

    [Authored]
    private AwardResourceType _resourceType;

    [Authored]
    private Image _image = null!;

    [Authored]
    private PassingLight _cupPlaceholder = null!;

    [Authored]
    private Node _offlineIcon = null!;

    /// <summary>Sparkles around the cup. They are hidden together with it.</summary>
    [Authored]
    private Node? _around;

    private DailyChallengeCupsProvider Cups => field ??= DailyChallengeContext.Service<DailyChallengeCupsProvider>();
    private DailyChallengeResourceManager Months =>
        field ??= DailyChallengeContext.Service<DailyChallengeResourceManager>();
    private DateTime? _month;
    private Picture? _loadedPicture;
    private Picture? _temporaryPicture;
    private Routine? _wait;
    private Tween? _fade;
    private Color _color = Color.White;
    private double _requestTime;
    private bool _isLoading;
    private bool _isListening;

    /// <summary>Raised when the player should be told why there is no cup.</summary>
    public event Action<DailyChallengeToastType>? ToastRequest;

    public Image Image => _image;

    /// <summary>Shows the cup of a month. Does nothing if it is already shown or loading.</summary>
    /// <param name="temporaryPicture">
    /// A picture of the cup that belongs to another component. It is shown until this component has loaded its own.
    /// </param>
    public void LoadCupSprite(DateTime month, Picture? temporaryPicture = null)
    {
        if (month == _month && (_loadedPicture is not null || _isLoading))
            return;
        Unload();
        _month = month;
        _temporaryPicture = temporaryPicture;
        _requestTime = World.Clock.Now;
        SetListening(true);
        ShowPlaceholder();
        Request();
    }

    /// <summary>
    /// Sets the colour of the cup. Through a translucent one the background can be seen, but not the squares of the
    /// floor.
    /// </summary>
    public void SetColor(Color color)
    {
        _fade?.Stop();
        _image.Color = _color = color;
        _image.Backing = ThemeManager.GetColorStatic("back_calendar_cup", out var background) ? background : null;
    }

    public void SetCupObjectActive(bool active) => _image.Node.Active = active;

    /// <summary>Releases the picture and cancels all requests.</summary>
    public void Unload()
    {
        SetListening(false);
        _wait?.Stop();
        _fade?.Stop();
        if (_loadedPicture is not null)
            Cups.UnloadSprite(_loadedPicture);
        _month = null;
        _isLoading = false;
        _loadedPicture = null;
        _temporaryPicture = null;
        _image.Picture = null;
        _image.Enabled = false;
        _around?.Active = false;
    }

    protected override void OnDestroyed() => Unload();

    private void SetListening(bool isListening)
    {
        if (isListening == _isListening)
            return;
        _isListening = isListening;
        if (isListening)
        {
            Cups.CatalogUpdated += OnCatalogUpdated;
            Months.OnContentUpdated += Request;
        }
        else
        {
            Cups.CatalogUpdated -= OnCatalogUpdated;
            Months.OnContentUpdated -= Request;
        }
    }

    private void OnCatalogUpdated(bool success)
    {
        if (success)
            Request();
    }

    private void Request()
    {
        if (_month is not { } month || _isLoading || _loadedPicture is not null)
            return;
        _isLoading = true;
        Cups.LoadCupSprite(
            month,
            (picture, of) =>
            {
                if (Alive && of == _month && _loadedPicture is null)
                    ShowCup(picture);
                else
                    Cups.UnloadSprite(picture);
            },
            hasCup => OnFailed(month, hasCup),
            _resourceType
        );
    }

    private void OnFailed(DateTime month, bool hasCup)
    {
        if (!Alive || month != _month)
            return;
        _isLoading = false;
        World.Log.Explain(
            $"Why is there no cup for {DailyChallengeUtils.ToDateStringBackend(month)}?",
            hasCup ? "Its picture could not be loaded." : "The service has no award for this month."
        );
        Cups.UpdateAwardsCatalog();
        if (!hasCup || ApplicationUtils.IsInternetConnection)
            return;
        _wait?.Stop();
        _wait = Start(RequestWhenOnline());

        IEnumerator<Wait> RequestWhenOnline()
        {
            ShowOffline(DailyChallengeToastType.offline);
            while (!ApplicationUtils.IsInternetConnection)
                yield return Wait.RealSeconds(SecondsBetweenInternetChecks);
            ShowPlaceholder();
            Request();
        }
    }

    private void ShowPlaceholder()
    {
        if (_temporaryPicture is not null)
        {
            Show(_temporaryPicture);
            return;
        }
        _cupPlaceholder.Node.Active = _cupPlaceholder.IsPassing = true;
        _offlineIcon.Active = false;
        _image.Enabled = false;
        _wait?.Stop();
        _wait = Start(ShowOfflineAfterWait());

        IEnumerator<Wait> ShowOfflineAfterWait()
        {
            if (!ApplicationUtils.IsInternetConnection)
                yield return Wait.Seconds(FadeSeconds);
            else
                yield return Wait.Seconds(MaxWaitSeconds);
            ShowOffline(
                ApplicationUtils.IsInternetConnection ? DailyChallengeToastType.error : DailyChallengeToastType.offline
            );
        }
    }

    private void ShowOffline(DailyChallengeToastType reason)
    {
        if (_temporaryPicture is not null)
            return; // the temporary picture already shows the cup
        _cupPlaceholder.IsPassing = false;
        _offlineIcon.Active = true;
        ToastRequest?.Invoke(reason);
    }

    /// <summary>Shows the loaded cup. It only fades in if the player has seen the placeholder for a while.</summary>
    private void ShowCup(Picture picture)
    {
        _wait?.Stop();
        _isLoading = false;
        _loadedPicture = picture;
        Show(picture);
        if (_temporaryPicture is null && World.Clock.Now - _requestTime >= FadeSeconds)
            // The tint fades in, because the opacity of the colour does not change the backing.
            _fade = _image
                .TintTo(Color.White, FadeSeconds)
                .From(Color.White.WithAlpha(0))
                .Finally(() => _image.Tint = Color.White);
    }

    private void Show(Picture picture)
    {
        _image.Picture = picture;
        _image.Enabled = true;
        _image.Color = _color;
        _around?.Active = true;
        _cupPlaceholder.Node.Active = false;
    }
}
