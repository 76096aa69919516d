using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// A square that covers a part of the postcard's picture until its level is won. The icon of the selected square
/// pulses.
/// </summary>
[PackSafe]
public sealed class PostcardLevelView : Component
{
    /// <summary>Scale for each unit of the square's size. The template is 80 units large.</summary>
    private const float RelativeSize = 0.0125f;
    private const float MinProgress = 0.000001f;

    /// <summary>Radius of the corners in the template.</summary>
    private const float CornerRadius = 8;

    [Authored]
    private PostcardLevelViewSettings _viewSettings = new();

    [Authored]
    private Box _levelAllGO = null!;

    [Authored]
    private Node? _border;

    /// <summary>Covers the gaps around the square, so that the hidden picture cannot be seen through them.</summary>
    [Authored]
    private Image? _seam;

    [Authored]
    private Image _backgroundImage = null!;

    [Authored]
    private Image _icon = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    private Asset<LiveOpsRadialProgressBar> _progressBarTemplate;

    [Authored]
    private Box _progressBarParent = null!;

    private Action<PostcardLevelView>? _onLevelClick;
    private LiveOpsRadialProgressBar? _progressBar;
    private Tween? _selection;
    private Vector2 _targetScale = new(1);

    public LiveOpsLevel Level { get; private set; } = new();
    public PostcardStageView Parent { get; private set; } = null!;
    public bool IsNewLevel { get; private set; } = true;
    public Box LockerRt => _icon.Box;
    public Box? ProgressBarTransform => _progressBar?.Box;
    public float CellScale => _levelAllGO.Scale.Y;

    public void Initialize(LiveOpsLevel levelData, PostcardStageView parent, Action<PostcardLevelView>? onLevelClick)
    {
        Level = levelData;
        Parent = parent;
        _onLevelClick = onLevelClick;
        IsNewLevel = true;
        var isComplete = levelData.State == LiveOpsLevelState.Complete;
        _levelAllGO.Active = !isComplete;
        _border?.Active = !isComplete;
        if (isComplete)
            return;
        _button.Interactable = levelData.State != LiveOpsLevelState.Locked;
        _targetScale = _viewSettings.IconUnlockedScale;
        if (_button.Interactable && MathF.Abs(levelData.Progress) >= MinProgress)
            ShowProgress(levelData.Progress);
        _icon.Box.Scale = _targetScale;
        ApplyViewSettings(levelData);
    }

    public void Resize(Vector2 cellSize) => _levelAllGO.Scale = cellSize * RelativeSize;

    /// <summary>Covers the gaps to neighbours that have not been won yet. Other gaps stay open.</summary>
    /// <param name="gap">Distance between two squares. Each square covers half of it.</param>
    /// <param name="isOpen">
    /// Returns whether a neighbour has been won. Its position is given in columns to the right and rows down.
    /// </param>
    public void CoverGaps(float gap, Func<int, int, bool> isOpen)
    {
        if (_seam is null)
            return;
        _seam.Node.Active = Level.State != LiveOpsLevelState.Complete;
        _seam.Radius = CornerRadius * CellScale;
        _seam.Box.Insets = new(Side(-1, 0), Side(0, -1), Side(1, 0), Side(0, 1));
        _seam.Rounded =
            Corner(-1, -1, Corners.TopLeft)
            | Corner(1, -1, Corners.TopRight)
            | Corner(1, 1, Corners.BottomRight)
            | Corner(-1, 1, Corners.BottomLeft);

        float Side(int right, int down) => isOpen(right, down) ? 0 : -gap / 2;
        Corners Corner(int right, int down, Corners corner) =>
            isOpen(right, 0) || isOpen(0, down) || isOpen(right, down) ? corner : Corners.None;
    }

    public void Select(bool select)
    {
        _selection.SafeKill();
        _icon.Box.Scale = _targetScale;
        if (!select)
        {
            ApplyViewSettings(Level);
            return;
        }
        SetViewSettings(_viewSettings.SelectedItemDifficult);
        _selection = _icon
            .Box.ScaleTo(_targetScale * _viewSettings.SelectedAnimationScale, _viewSettings.SelectedAnimationDuration)
            .Ease(Eases.InOutCubic)
            .Repeat(-1, Repeat.Yoyo)
            .RealTime()
            .AtLowFrameRate();
    }

    public void ApplyViewSettings(LiveOpsLevel levelData) => SetViewSettings(levelData.Difficulty);

    public void SetViewSettings(int difficulty)
    {
        var colors = _viewSettings.Difficulties.Find(entry => entry.Difficulty == difficulty) ?? new();
        _backgroundImage.Color = colors.BackgroundColor;
        _icon.Color = colors.MainColor;
        _progressBar?.SetColor(colors.ProgressBackgroundColor, isFront: false);
        _progressBar?.SetColor(colors.MainColor, isFront: true);
    }

    protected override void OnStarted() => _button.Clicked += () => _onLevelClick?.Invoke(this);

    protected override void OnDestroyed() => _selection.SafeKill();

    private void ShowProgress(float progress)
    {
        IsNewLevel = false;
        _targetScale = _viewSettings.IconInProgressScale;
        if (!_progressBarTemplate.IsSet)
            return;
        _progressBar = _progressBarTemplate.Value.Copy(_progressBarParent);
        _progressBar.Node.Scale = new(1);
        _progressBar.Setup();
        _progressBar.SetProgress(progress);
    }
}
