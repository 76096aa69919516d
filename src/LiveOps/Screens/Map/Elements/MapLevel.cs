/*
 * Shows one level in its hidden, locked, current or done look and reports clicks on it. Setup
 * stores the level's data and calls SetState, which stops the pulse, records the state and lets
 * Apply set the node, button, picture, number and star. A done level with a medal waits for
 * BadgeController before Apply runs. Pressing stops the pulse, and releasing sends the unchanged
 * state through SetState again, which restarts it.
 */
using System.Globalization;
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A level on the map. Only the current level can be pressed, and its size pulses.</summary>
[PackSafe]
public class MapLevel : Component, IPress
{
    [Authored]
    private BadgeController _badge = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    private Image _contentImage = null!;

    /// <summary>The part that pulses. It also contains the progress ring.</summary>
    [Authored]
    private Box _statesParent = null!;

    [Authored]
    private Label _textTemplate = null!;

    [Authored]
    private Box _textParent = null!;

    [Authored]
    private Box _innerImageHolder = null!;

    [Authored]
    private Picture? _lockedSprite;

    [Authored]
    private Picture? _currentSprite;

    [Authored]
    private Picture? _doneSpriteOut;

    [Authored]
    private Picture? _doneSpriteInner;

    [Authored]
    private Color _lockedColor = Color.White;

    [Authored]
    private Color _currentColor = Color.White;

    [Authored]
    private Color _doneColorOut = Color.White;

    [Authored]
    private Color _doneColorInner = Color.White;

    // Size of the level's picture in each state. For pictures that fill the level, this is the difference to the
    // level's own size.
    [Authored]
    private Vector2 _lockedSize;

    [Authored]
    private Vector2 _currentSize;

    [Authored]
    private Vector2 _doneSizeOut;

    [Authored]
    private Vector2 _doneSizeInner;

    [Authored]
    private float _animationScaleValue = 1.1666666f;

    [Authored]
    private float _animationScaleDuration = 0.3f;

    [Authored]
    private Ease _animationScaleEase = Eases.InOutQuad;

    /// <summary>
    /// Stays null until the level is first shown as done. The number label below is likewise
    /// created when it is first needed.
    /// </summary>
    private Image? _innerImage;
    private Label? _textInstance;
    private int _index;
    private MapLevelStateType _state;
    private Action<int, Box>? _onClickCallback;
    private Tween? _selectedAnimation;
    private bool _hasBadge;

    /// <summary>The piece of the map on which the level is placed.</summary>
    public MapNode Parent { get; private set; } = null!;

    public Box RT => Box;
    public Box GetProgressBarParent => _statesParent;

    /// <param name="badgeSprite">Picture of the medal that the level brings, or null.</param>
    public void Setup(
        MapNode parent,
        int index,
        MapLevelStateType state,
        Picture? badgeSprite,
        Action<int, Box>? onClickCallback
    )
    {
        Parent = parent;
        _index = index;
        _onClickCallback = onClickCallback;
        // On a fresh level _hasBadge is still false here, so the look is applied at once without
        // going through the medal, which gets its picture only two lines below.
        SetState(state, isAnimated: false, null);
        _hasBadge = badgeSprite is not null;
        // The medal is shown for any state as long as there is a picture, so the caller decides by
        // passing null or a picture.
        _badge.Setup(badgeSprite, isShow: true);
        _button.Clicked += () => _onClickCallback?.Invoke(_index, _button.Box);
    }

    /// <param name="onAnimationCallback">
    /// Called when the animation of the medal has ended, or at once without a medal.
    /// </param>
    public void SetState(MapLevelStateType stateType, bool isAnimated, Action? onAnimationCallback)
    {
        // Has to run before _state is overwritten, because StopPulse resets the size only if the
        // old state was Current.
        StopPulse();
        _state = stateType;
        if (stateType == MapLevelStateType.Done && _hasBadge)
        {
            // Apply would also disable the button, but here it runs only after the medal's
            // animation. Until then the level keeps its old look, although _state is already Done,
            // and must not react to presses.
            _button.Interactable = false;
            _badge.SetState(isShow: false, isAnimated, Show); // the star is shown after the medal's animation
        }
        else
            Show();

        void Show()
        {
            Apply();
            onAnimationCallback?.Invoke();
        }
    }

    public void CloseLogic()
    {
        _selectedAnimation.SafeKill();
        // The medal completes its running sequence instead of stopping halfway.
        _badge.CloseLogic();
    }

    public virtual void OnPress(Pointer pointer)
    {
        if (_button.Interactable)
            StopPulse();
    }

    public virtual void OnRelease(Pointer pointer)
    {
        // Goes through the whole SetState, because Apply is the place that starts the pulse.
        if (_button.Interactable)
            SetState(_state, isAnimated: false, null);
    }

    private void Apply()
    {
        // Hidden has no case in the switch: only the node and the button change, and the content
        // keeps its last look until another state is applied.
        Node.Active = _state != MapLevelStateType.Hidden;
        _button.Interactable = _state == MapLevelStateType.Current;
        switch (_state)
        {
            case MapLevelStateType.Locked:
                ShowContent(number: false, star: false);
                _contentImage.Box.Anchors = Anchors.Center;
                _contentImage.Box.ExtraSize = _lockedSize;
                _contentImage.Picture = _lockedSprite;
                _contentImage.Color = _lockedColor;
                break;
            case MapLevelStateType.Current:
                ShowContent(number: true, star: false);
                // With Fill the size is added to the level's own, so -10 on a level 100 wide gives
                // a picture 90 wide. The locked picture uses Center, where the size stands for
                // itself.
                _contentImage.Box.Anchors = Anchors.Fill;
                _contentImage.Box.ExtraSize = _currentSize;
                _contentImage.Picture = _currentSprite;
                _contentImage.Color = _currentColor;
                // Repeats without end between the normal size and the larger one. With the default
                // values it grows to 1.1666666 in 0.3 seconds and shrinks back in another 0.3. The
                // tween starts from the present scale, so it relies on StopPulse having set that
                // to 1.
                _selectedAnimation = _statesParent
                    .ScaleTo(_animationScaleValue, _animationScaleDuration)
                    .Ease(_animationScaleEase)
                    .Repeat(-1, Repeat.Yoyo)
                    .RealTime()
                    .AtLowFrameRate()
                    .EndWith(this);
                break;
            case MapLevelStateType.Done:
                ShowContent(number: false, star: true);
                _contentImage.Box.Anchors = Anchors.Fill;
                _contentImage.Box.ExtraSize = _doneSizeOut;
                _contentImage.Picture = _doneSpriteOut;
                _contentImage.Color = _doneColorOut;
                break;
        }
    }

    private void ShowContent(bool number, bool star)
    {
        if (number)
        {
            // The label is copied from the template only once and then reused, so levels that
            // never become current don't create one.
            if (_textInstance is null)
            {
                _textInstance = _textTemplate.Copy(_textParent);
                _textInstance.Box.FillParent();
            }
            // The index starts at 0 and the shown number at 1, so index 4 is shown as 5.
            var text = (_index + 1).ToString(CultureInfo.InvariantCulture);
            _textInstance.Text = LiveOpsLocalization.IsArabic ? LiveOpsLocalization.FixArabic(text) : text;
        }
        _textInstance?.Node.Active = number;
        // Picture, color and size are set only when the star is created. Later changes of state
        // just switch it on or off.
        if (star && _innerImage is null)
        {
            _innerImage = _innerImageHolder.Add<Image>();
            _innerImage.Picture = _doneSpriteInner;
            _innerImage.Color = _doneColorInner;
            _innerImageHolder.Anchors = Anchors.Center;
            _innerImageHolder.ExtraSize = _doneSizeInner;
        }
        _innerImage?.Enabled = star;
    }

    private void StopPulse()
    {
        _selectedAnimation.SafeKill();
        // The tween can be stopped at any size between 1 and its target, so the scale is set back.
        // Only the current state starts a pulse, so the other states leave the scale alone.
        if (_state == MapLevelStateType.Current)
            _statesParent.Scale = new(1);
    }
}
