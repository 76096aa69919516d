/*
 * Creates a row of postcards inside one content box and moves that box so that the selected
 * postcard is visible. Show fills the row and places the cards, then MoveContentToSlideIndex
 * selects one, and drags, page requests and the next and previous methods all end there too. Card
 * size plus space is the step on which both the layout and the movement rest. Subscribe and
 * Unsubscribe connect the drag listener, which is disabled during an animated move.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

public delegate void PostcardsViewerOnMoveDelegate(int selectedIndex, bool isAnimated);

/// <summary>Shows the postcards side by side, with the selected one in the middle.</summary>
[PackSafe]
public sealed class PostcardsViewer : Component
{
    public const float MoveDuration = 0.33f;

    [Authored]
    private Asset<PostcardStageView> _postcardStageViewTemplate;

    [Authored]
    private Box _contentParent = null!;

    /// <summary>Lets the player drag the postcards. This class then decides which one to show.</summary>
    [Authored]
    private DragListener _scrollRect = null!;

    [Authored]
    private bool _alphaForSlides;

    [Authored]
    private bool _alphaForSlidesCounters;

    [Authored]
    private float _cardSpace = 10;

    /// <summary>
    /// Null until Open is called; moves are silent until then.
    /// </summary>
    private Action? _soundClick;
    private float _contentStartPosition;
    private float _cardSize;
    private bool _dragStarted;
    /// <summary>
    /// Remembers whether dragging is wanted, because the listener itself is also disabled during a
    /// slide.
    /// </summary>
    private bool _isSubscribed;
    private Tween? _scrollAnimation;

    public event PostcardsViewerOnMoveDelegate? OnMove;

    /// <summary>Index of the visible postcard.</summary>
    public int SelectedSlideIndex { get; private set; }

    /// <summary>Index of the postcard that is being played, or the number of postcards if all are finished.</summary>
    public int PlayableCardIndex { get; private set; }
    public List<PostcardStageView> StageViews { get; } = [];

    /// <summary>Distance between two postcards.</summary>
    public float CardSpace => _cardSpace;

    private float Step => _cardSize + _cardSpace;

    /// <summary>
    /// The index is only stored here for other code to read; it does not move the postcards.
    /// </summary>
    public void SetPlayableCardIndex(int index) => PlayableCardIndex = index;

    public void Open(Action soundClick) => _soundClick = soundClick;

    /// <returns>The level to select, or null.</returns>
    public PostcardLevelView? Show(
        int stagesCount,
        LiveOpsController eventsController,
        LiveOpsStageBasedEvent postcardEvent,
        LiveOpsEvent liveOpsEvent,
        Action<PostcardLevelView>? onLevelClick,
        Action? onStageMissClick,
        float cardSize
    )
    {
        _scrollAnimation.SafeKill();
        // The loop relies on Destroy taking the child out of the list at once.
        while (_contentParent.Children.Count > 0)
            _contentParent.Children[0].Destroy();
        StageViews.Clear();
        _cardSize = cardSize;
        PostcardLevelView? selected = null;
        for (var stage = 0; stage < stagesCount; stage++)
        {
            var card = _postcardStageViewTemplate.Value.Copy(_contentParent);
            card.Node.Active = true;
            StageViews.Add(card);
            // The postcards must be initialized in order, because each one is told whether an
            // earlier one has already offered a level. The first level offered is kept as the
            // result.
            var first = card.Initialize(
                eventsController,
                postcardEvent.GetLevels(stage) ?? [],
                liveOpsEvent,
                stage,
                onLevelClick,
                onStageMissClick,
                alreadySelected: selected is not null,
                cardSize
            );
            selected ??= first;
        }
        ConfigureLayout();
        return selected;
    }

    /// <summary>
    /// Needs one Unsubscribe for each call. After two calls in a row, a single page request would
    /// move two postcards.
    /// </summary>
    public void Subscribe()
    {
        _isSubscribed = _scrollRect.Enabled = true;
        _scrollRect.DragStarted += OnDragStarted;
        _scrollRect.DragEnded += OnDragEnded;
        _scrollRect.PageRequested += MoveBy;
    }

    public void Unsubscribe()
    {
        _isSubscribed = _scrollRect.Enabled = false;
        _scrollRect.DragStarted -= OnDragStarted;
        _scrollRect.DragEnded -= OnDragEnded;
        _scrollRect.PageRequested -= MoveBy;
    }

    public void Hide() => _scrollAnimation.SafeKill();

    /// <summary>
    /// Only stores the size. ConfigureLayout must follow to apply it, and then a move to the
    /// selected index, as the old offset was based on the old step.
    /// </summary>
    public void OnOrientationChanged(float cardSize) => _cardSize = cardSize;

    public void ConfigureLayout()
    {
        _scrollRect.Box.SetSize(Axis.Horizontal, _cardSize);
        // There is no space after the last card: 3 cards of 300 with a space of 10 start at 0, 310
        // and 620 and are 920 wide. Without cards the result would be -10, so it is raised to 0.
        _contentParent.SetSize(Axis.Horizontal, MathF.Max(StageViews.Count * Step - _cardSpace, 0));
        for (var i = 0; i < StageViews.Count; i++)
        {
            var card = StageViews[i].Box;
            card.Place(Edge.Left, i * Step, _cardSize);
            card.SetSize(Axis.Vertical, _cardSize);
            StageViews[i].Resize(_cardSize);
        }
    }

    /// <param name="clamped">
    /// Whether an index beyond the ends selects the nearest postcard. Otherwise counting continues at the other end.
    /// </param>
    public void MoveContentToSlideIndex(
        int targetSlideIndex,
        bool withAnimation,
        float duration = MoveDuration,
        bool withNotify = true,
        bool clamped = true
    )
    {
        // Finishes the previous slide, so that two animations do not move the content at once.
        _scrollAnimation.SafeKill(complete: true);
        if (StageViews.Count == 0)
            return;
        // With 5 postcards, index 7 becomes 4 if clamped and 2 otherwise. The count is added
        // because % keeps the sign in C#: -1 gives -1, then 4, so it leads to the last postcard.
        var index = clamped
            ? Math.Clamp(targetSlideIndex, 0, StageViews.Count - 1)
            : (targetSlideIndex % StageViews.Count + StageViews.Count) % StageViews.Count;
        SelectedSlideIndex = index;
        for (var i = 0; i < StageViews.Count; i++)
        {
            if (_alphaForSlides)
                StageViews[i].SetUpAlpha(i == index);
            if (_alphaForSlidesCounters)
                StageViews[i].SetupAlphaToCounter(i == index, withAnimation);
            StageViews[i].SetupAnimation(i == index);
        }
        if (withAnimation)
        {
            _scrollRect.Enabled = false; // so that the player cannot stop the postcards halfway
            // Moving right along the row means a negative offset: index 2 with a step of 310 lies
            // at -620. The callback reads the subscription when the slide ends, so an Unsubscribe
            // during the slide keeps dragging off.
            _scrollAnimation = _contentParent
                .OffsetXTo(-index * Step, duration)
                .RealTime()
                .Finally(() => _scrollRect.Enabled = _isSubscribed);
        }
        else
            _contentParent.SetAnchoredPositionX(-index * Step);
        if (withNotify)
            OnMove?.Invoke(index, withAnimation);
    }

    public void MoveToNextSlide() => MoveBy(1);

    public void MoveToPreviousSlide() => MoveBy(-1);

    /// <summary>
    /// Shows a neighbouring postcard. If there is none on that side, the current postcard moves back into place.
    /// </summary>
    private void MoveBy(int cards)
    {
        var target = SelectedSlideIndex + cards;
        // The sound is only for a real change. At the ends the call below still runs, and clamping
        // leads it back to the current postcard.
        if (target >= 0 && target < StageViews.Count)
            _soundClick?.Invoke();
        MoveContentToSlideIndex(target, withAnimation: true);
    }

    private void OnDragStarted()
    {
        // A drag that begins during a slide is ignored as a whole: the flag stays false, so its
        // end does nothing either.
        if (_scrollAnimation is { Playing: true })
            return;
        _dragStarted = true;
        _contentStartPosition = _contentParent.Offset.X;
    }

    private void OnDragEnded()
    {
        if (!_dragStarted)
            return;
        _dragStarted = false;
        // The direction alone decides, not the distance. Content moved from -310 to -290 gives 20,
        // so the previous postcard is shown.
        var moved = _contentParent.Offset.X - _contentStartPosition;
        if (moved > 0)
            MoveToPreviousSlide();
        else if (moved < 0)
            MoveToNextSlide();
    }
}
