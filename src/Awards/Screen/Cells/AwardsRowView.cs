using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>A row of awards of equal width. If the row is not full, its last places stay empty.</summary>
public sealed class AwardsRowView : Component
{
    /// <summary>
    /// Offset that hides a cell that the row does not need. Deactivating the cell would be too slow for a scrolling
    /// list.
    /// </summary>
    private static readonly Vector2 _hiddenOffset = new(0, 100_000);

    [Authored]
    private AwardsCellAbstract _cellTemplate = null!;

    [Authored]
    private Box _contentParent = null!;

    [Authored]
    private Box _shelf = null!;

    private readonly List<AwardsCellAbstract> _cells = [];
    private AwardPictureCache _pictures = null!;
    private AwardsTabLayout _layout;
    private int _count;

    public void SetData(AwardCellData[] awards, in AwardsTabLayout layout, AwardPictureCache pictures)
    {
        _pictures = pictures;
        if (_layout != layout)
            LayOut(layout);
        _count = awards.Length;
        for (var i = 0; i < _cells.Count; i++)
        {
            _cells[i].Box.Offset = i < _count ? default : _hiddenOffset;
            if (i >= _count)
                continue;
            _cells[i].SetData(awards[i]);
            ShowPicture(_cells[i]);
        }
    }

    /// <summary>Updates the picture of an award after it was loaded or has failed to load.</summary>
    public void ShowPicture(uint awardId)
    {
        for (var i = 0; i < _count; i++)
            if (_cells[i].Award.AwardId == awardId)
                ShowPicture(_cells[i]);
    }

    private void LayOut(in AwardsTabLayout layout)
    {
        _layout = layout;
        _shelf.Insets = _shelf.Insets with { Left = layout.Sides, Right = layout.Sides };
        _shelf.SetSize(Axis.Vertical, layout.RowHeight);
        for (var i = 0; i < layout.CountInRow; i++)
        {
            if (i == _cells.Count)
                _cells.Add(_cellTemplate.Copy(_contentParent));
            _cells[i].Node.Active = true;
            _cells[i].Box.Anchors = new(new((float)i / layout.CountInRow, 0), new((i + 1f) / layout.CountInRow, 1));
            _cells[i].SetLayout(layout.PictureSize, column: i);
        }
    }

    private void ShowPicture(AwardsCellAbstract cell)
    {
        var (picture, state) = _pictures.GetOrLoad(cell.Award);
        cell.SetSprite(picture, state);
    }
}
