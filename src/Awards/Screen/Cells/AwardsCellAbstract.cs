using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>One award: its picture and two lines. While there is no picture, shapes stand in for all of it.</summary>
public abstract class AwardsCellAbstract : ThemedComponent
{
    [Authored] private SkeletonsCellController _skeletons = null!;
    [Authored] private Node _content = null!;
    [Authored] private Image _icon = null!;
    [Authored] private Label _textTitle = null!;

    /// <summary>The picture is so much wider than high.</summary>
    [Authored] private float _aspect = 1;

    private AwardCellData _data = null!;

    public AbstractAwardModel Award => _data.Award;

    /// <summary>There is a picture to see.</summary>
    protected bool IsSpriteSet => _icon.Picture is not null;

    /// <param name="column">The light passes over the columns one after the other.</param>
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

    /// <param name="picture">Belongs to the list, which takes it back when the player leaves.</param>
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
