using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Awards side by side. They share the width, and a row that is not full leaves its last places free.</summary>
public sealed class AwardsRowView : Component
{
    /// <summary>So far away waits a cell that this row does not need. Switching it off and on would take longer than a list that scrolls has time.</summary>
    private static readonly Vector2 _aside = new(0, 100_000);

    [Authored] private AwardsCellAbstract _cellTemplate = null!;
    [Authored] private Box _contentParent = null!, _shelf = null!;

    private readonly List<AwardsCellAbstract> _cells = [];
    private AwardPicturesOnScreen _pictures = null!;
    private AwardsTabLook _look;
    private int _count;

    public void SetData(AwardCellData[] awards, in AwardsTabLook look, AwardPicturesOnScreen pictures)
    {
        _pictures = pictures;
        if (_look != look) LayOut(look);
        _count = awards.Length;
        for (var i = 0; i < _cells.Count; i++)
        {
            _cells[i].Box.Offset = i < _count ? default : _aside;
            if (i >= _count) continue;
            _cells[i].SetData(awards[i]);
            ShowPicture(_cells[i]);
        }
    }

    /// <summary>The award's picture has come, or will not.</summary>
    public void ShowPicture(uint awardId)
    {
        for (var i = 0; i < _count; i++)
            if (_cells[i].Award.AwardId == awardId) ShowPicture(_cells[i]);
    }

    private void LayOut(in AwardsTabLook look)
    {
        _look = look;
        _shelf.Insets = _shelf.Insets with { Left = look.Sides, Right = look.Sides };
        _shelf.SetSize(Axis.Vertical, look.RowHeight);
        for (var i = 0; i < look.CountInRow; i++)
        {
            if (i == _cells.Count) _cells.Add(_cellTemplate.Copy(_contentParent));
            _cells[i].Node.Active = true;
            _cells[i].Box.Anchors = new(new((float)i / look.CountInRow, 0), new((i + 1f) / look.CountInRow, 1));
            _cells[i].SetPlace(look.PictureSize, column: i);
        }
    }

    private void ShowPicture(AwardsCellAbstract cell)
    {
        var (picture, state) = _pictures.Of(cell.Award);
        cell.SetSprite(picture, state);
    }
}
