/*
 * Manages a list of elements and the details of the selected one. Open matches the models to the
 * app's elements, OnShow updates the list and restores or chooses a selection, and a press leads
 * through OnPress to SelectElement. Phones slide the details over the list and must close them
 * before another selection; tablets show both and swap the details. CurrentModel and the two
 * subscription flags are shared by all these paths, and animation callbacks check them again
 * because the state may have changed meanwhile.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A window about the player, with a list of elements and the details of the selected one. The app provides the
/// elements.
/// </summary>
public sealed class MeWindowController : AbstractWindowController<MeWindowView>, IOpen<MeWindowSettings>
{
    private readonly List<MeWindowElementModel> _models = [];
    private MeWindowSettings _settings = null!;
    private MeWindowElementsSettings _elements = null!;
    /// <summary>
    /// True between OnSubscribe and OnUnsubscribe. It stops a late animation callback from
    /// subscribing details of a window that is no longer subscribed.
    /// </summary>
    private bool _isSubscribed;
    /// <summary>
    /// Whether the details of CurrentModel are subscribed. Several paths reach SubscribeContent,
    /// and this keeps them from subscribing twice.
    /// </summary>
    private bool _currentModelSubscribed;

    public MeWindowElementModel? CurrentModel { get; private set; }
    public ToastController? ToastInstance => _view.ToastInstance;

    /// <summary>
    /// The settings are null before Open, and then, as with an empty id, the result is "me".
    /// </summary>
    public override string ScreenId => _settings?.ScreenId is { Length: > 0 } id ? id : "me";

    private IMeWindowAppStateSender AppStateSender => _settings.AppStateSender;

    public void Open(MeWindowSettings settings)
    {
        _settings = settings;
        _view.Configure(settings);
        _elements = AppStateSender.GetElementsSettings(this);
        // ToArray is needed because Remove changes _models, which would break a running
        // enumeration.
        foreach (var gone in _models.Where(model => !_elements.ElementsList.Contains(model.Settings)).ToArray())
            Remove(gone);
        foreach (var element in _elements.ElementsList)
        {
            // A known element keeps its model, control and loaded details, which lets a selection
            // survive another Open.
            if (_models.Exists(model => model.Settings == element))
                continue;
            var model = new MeWindowElementModel(element) { PressActionInner = OnPress };
            _view.SpawnControl(model);
            _models.Add(model);
        }
        _view.LayOut(selected: null);
    }

    protected override void OnSubscribe()
    {
        AppStateSender.RequestUpdate += UpdateElements;
        _manager.OnEscape = Back;
        _view.OnSubscribe(AppStateSender, CloseContent);
        foreach (var model in _models)
            model.SpawnedControl.Subscribe();
        // Has to be set before the next call, which does nothing while it is false.
        _isSubscribed = true;
        SubscribeContent();
    }

    protected override void OnUnsubscribe()
    {
        AppStateSender.RequestUpdate -= UpdateElements;
        _manager.OnEscape = null;
        foreach (var model in _models)
            model.SpawnedControl.Unsubscribe();
        _isSubscribed = false;
        UnsubscribeContent();
    }

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        _view.ShowHeader(null);
        _view.TabBar.SetButtons(_settings.TabBarButtons, TabBarButtonType.Me);
        _view.TabBar.Show();
        UpdateElements();
        OpenElementIfNeeded();
        base.OnShow(playAnimation, onComplete);
    }

    /// <summary>Hides the window. The selection is kept for the next time.</summary>
    protected override void OnHide(bool playAnimation, Action onComplete) => base.OnHide(playAnimation, () =>
        {
            // The tab bar and the details are hidden only on completion, so they stay visible
            // during the animation.
            onComplete();
            _view.TabBar.Hide();
            CurrentModel?.SpawnedControl.Deselect();
            CurrentModel?.SpawnedContent?.HideLogic();
        });

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        _view.LayOut(CurrentModel);
        UpdateElements();
        CurrentModel?.SpawnedContent?.OnOrientationChanged();
    }

    /// <summary>Closes the details if they cover the list, as on phones. Otherwise the app closes the window.</summary>
    private void Back()
    {
        if (!ScreenUtils.IsTablet && CurrentModel is not null)
        {
            // CloseContent plays the click sound itself, so this branch returns before the one
            // below.
            CloseContent();
            return;
        }
        AppStateSender.OnClickSound();
        AppStateSender.OnBack();
    }

    private void Remove(MeWindowElementModel model)
    {
        // Drops the selection so that it does not point to nodes that are destroyed below.
        if (CurrentModel == model)
            CurrentModel = null;
        model.SpawnedControl.Unsubscribe();
        model.SpawnedControl.Node.Destroy();
        if (model.SpawnedContent is { } content)
        {
            content.HideLogic();
            content.OnUnsubscribe();
            content.OnUnload();
            content.Node.Destroy();
        }
        _models.Remove(model);
    }

    /// <summary>
    /// Shows all available elements. Lines within a group are shown only between two buttons, and its outer buttons get
    /// rounded corners.
    /// </summary>
    private void UpdateElements()
    {
        // Resets each element to its availability first. HideOuterLines can only hide lines, so
        // one hidden last time would otherwise never return.
        foreach (var model in _models)
            model.SpawnedControl.Node.Active = model.IsAvailable;
        foreach (var group in _models.GroupBy(model => model.Settings.GroupId))
        {
            MeWindowElementModel[] buttons =
            [
                .. group.Where(model => model.SpawnedControl is MeWindowControlButton { IsShown: true }),
            ];
            // In a group with a positive id, three visible buttons get Top, None and Bottom, and a
            // single one gets both Top and Bottom. With an id of zero or less, each button is a
            // card of its own.
            for (var i = 0; i < buttons.Length; i++)
                buttons[i]
                    .SpawnedControl.SetRoundedCorners(
                        group.Key <= 0
                            ? Corners.All
                            : (i == 0 ? Corners.Top : Corners.None)
                                | (i == buttons.Length - 1 ? Corners.Bottom : Corners.None)
                    );
            if (group.Key > 0)
                HideOuterLines([.. group]);
        }
    }

    private static void HideOuterLines(MeWindowElementModel[] group)
    {
        // Tells whether the last visible element was a button. For line, button, line, line,
        // button, line, only the second line stays: the first has no button before it, the third
        // follows a line, and the last has no button after it.
        var lastWasButton = false;
        for (var i = 0; i < group.Length; i++)
        {
            var control = group[i].SpawnedControl;
            if (control is not MeWindowControlButton)
                control.Node.Active =
                    control.IsShown
                    && lastWasButton
                    && group[(i + 1)..].Any(later => later.SpawnedControl is MeWindowControlButton { IsShown: true });
            if (control.IsShown)
                lastWasButton = control is MeWindowControlButton;
        }
    }

    private void OnPress(MeWindowElementModel model)
    {
        AppStateSender.OnClickSound();
        SelectElement(model);
    }

    private void SelectElement(MeWindowElementModel model)
    {
        // Phones refuse a selection while details are open. SpawnContent is asked last, so it does
        // not run for a refused press, and its false leaves the selection unchanged.
        if (model == CurrentModel || (!ScreenUtils.IsTablet && CurrentModel is not null) || !_view.SpawnContent(model))
            return;
        // Phones subscribe the details through this callback. If the slide is refused, the method
        // ends before any state changes.
        if (!ScreenUtils.IsTablet && !_view.SlideContent(comesIn: true, SubscribeContent))
            return;
        var old = CurrentModel;
        old?.SpawnedControl.Deselect();
        // Must come before the assignment, because it unsubscribes the details of whatever
        // CurrentModel is.
        UnsubscribeContent();
        CurrentModel = model;
        if (!ScreenUtils.IsTablet)
        {
            ShowContent(model);
            return;
        }
        model.SpawnedControl.Select();
        HideOnTablet(old?.SpawnedContent, () =>
        {
            // Another element may have been selected during the hide animation, and then only the
            // newer one may appear.
            if (CurrentModel == model)
                ShowOnTablet(model);
        });
    }

    // On tablets, new details are shown only after the previous ones are hidden, because both use the same place.

    private static void HideOnTablet(AbstractWindowContent? page, Action then)
    {
        if (page?.Node.Get<IHideAnimation>() is { } animation)
        {
            animation.PlayHide(page.HideLogic, then);
            return;
        }
        // Without an animation, or without previous details, the next step follows at once.
        page?.HideLogic();
        then();
    }

    private void ShowOnTablet(MeWindowElementModel model)
    {
        if (model.SpawnedContent?.Node.Get<IShowAnimation>() is not { } animation)
        {
            ShowContent(model);
            SubscribeContent();
            return;
        }
        animation.PlayShow(
            () => ShowContent(model),
            () =>
            {
                // Checked again at the end of the animation, so that an outdated callback does not
                // subscribe the details of a newer selection.
                if (CurrentModel == model)
                    SubscribeContent();
            }
        );
    }

    private void ShowContent(MeWindowElementModel model)
    {
        _view.ShowHeader(model.Settings);
        model.SpawnedContent?.ShowLogic();
    }

    private void CloseContent()
    {
        if (CurrentModel is not { } model)
            return;
        // The selection is cleared in the callback, not at once, so phones refuse new presses
        // until the slide has finished. If the slide is refused, there is no sound, no back action
        // and no unsubscribing.
        if (!_view.SlideContent(comesIn: false, () =>
            {
                model.SpawnedContent?.HideLogic();
                if (CurrentModel == model)
                    CurrentModel = null;
            }))
            return;
        AppStateSender.OnClickSound();
        model.Settings.PressActionContentBack?.Invoke(model);
        UnsubscribeContent();
    }

    /// <summary>
    /// Opens the details that were open the last time if the app wants that, otherwise the default ones.
    /// </summary>
    private void OpenElementIfNeeded()
    {
        // An unavailable element is always dropped. An available one is kept if it is the default
        // element or the app wants details reopened.
        if (
            CurrentModel is { } last
            && (!last.IsAvailable || (last.Settings != _elements.DefaultElement && !_settings.ShouldReopenContent))
        )
            CurrentModel = null;
        _view.LayOut(CurrentModel);
        // A kept selection is shown directly, without a slide or animation. Without one, tablets
        // select the default element, while phones show just the list.
        if (CurrentModel is { } model)
        {
            if (ScreenUtils.IsTablet)
                model.SpawnedControl.Select();
            ShowContent(model);
        }
        else if (ScreenUtils.IsTablet && _models.Find(one => one.Settings == _elements.DefaultElement) is { } first)
            SelectElement(first);
    }

    private void SubscribeContent()
    {
        if (_currentModelSubscribed || !_isSubscribed || CurrentModel?.SpawnedContent is not { } content)
            return;
        _currentModelSubscribed = true;
        content.OnSubscribe();
    }

    private void UnsubscribeContent()
    {
        if (!_currentModelSubscribed)
            return;
        // The flag is cleared even if CurrentModel is already null, so the next details can be
        // subscribed.
        _currentModelSubscribed = false;
        CurrentModel?.SpawnedContent?.OnUnsubscribe();
    }
}
