using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Shows one award with its picture and two lines of text. Grey shapes replace them until the picture is loaded.
/// </summary>
public abstract class AwardsCellAbstract : ThemedComponent
{
    [Authored]
    private SkeletonsCellController _skeletons = null!;

    [Authored]
    private Node _content = null!;

    [Authored]
    private Image _icon = null!;

    [Authored]
    private Label _textTitle = null!;

    /// <summary>Width of the picture divided by its height.</summary>
    [Authored]
    private float _aspect = 1;

    private AwardCellData _data = null!;

    public AbstractAwardModel Award => _data.Award;

    /// <summary>Whether the picture is loaded.</summary>
    protected bool IsSpriteSet => _icon.Picture is not null;

    /// <param name="column">
    /// Index of the column. While the awards are loading, a light passes over their placeholders, one column after
    /// another.
    /// </param>
    public void SetLayout(float pictureSize, int column)
    {
        _icon.Box.ExtraSize = new Vector2(pictureSize * _aspect, pictureSize);
        _skeletons.SetLayout(_icon.Box.ExtraSize, column);
    }

    public void SetData(AwardCellData data)
    {
        _data = data;
        _textTitle.Text = data.Title;
        ShowData(data);
    }

    /// <param name="picture">
    /// Picture of the award, or null. It belongs to the cache of the tab, which releases it later.
    /// </param>
    public void SetSprite(Picture? picture, StubCellState state)
    {
        _icon.Picture = picture;
        _content.Active = picture is not null;
        _skeletons.SetState(state);
        _icon.Color = IconColor();
    }

    protected abstract void ShowData(AwardCellData data);

    protected virtual Color IconColor() => Color.White;

    protected override void OnApply() => _icon.Color = IconColor();
}
