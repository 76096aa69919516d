using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>A page of a popup. The length of its text determines its height.</summary>
[PackSafe]
public class LiveOpsSliderPage : Component
{
    [Authored]
    protected Label _description = null!;

    [Authored]
    protected LocalizedRichTextField _localized = null!;

    /// <summary>Height of the page without the text.</summary>
    [Authored]
    protected float _additionalHeight;

    public Box Rt => Box;

    public virtual float ShowAndGetHeight()
    {
        _localized.StartNow();
        return _description.PreferredHeight + _additionalHeight;
    }
}

/// <summary>Places pages side by side and finds the height of the tallest one.</summary>
public abstract class LiveOpsPagesViewerBase<T> : Component
    where T : LiveOpsSliderPage
{
    /// <summary>Parent of the pages. Its anchor is the left edge of the view.</summary>
    [Authored]
    protected Box _slidesParent = null!;

    [Authored]
    protected float _offset = 32;

    public List<T> ActivePages { get; } = [];
    public float PageWidth { get; private set; }

    /// <summary>Height of the tallest page.</summary>
    public float Height { get; private set; }
    public int PagesCount { get; private set; }

    protected abstract T GetPageTemplate(int index);

    protected virtual float ShowAndGetPageHeight(T page, int index) => page.ShowAndGetHeight();

    public void PrepareViewer(int count, float pageWidth)
    {
        PagesCount = count;
        PageWidth = pageWidth;
        _slidesParent.ExtraSize = new(count * pageWidth, -_offset);
    }

    public void CreatePages()
    {
        Height = 0;
        for (var index = 0; index < PagesCount; index++)
        {
            var page = GetPageTemplate(index).Copy(_slidesParent);
            var box = page.Rt;
            box.Anchors = new(Vector2.Zero, new(0, 1));
            box.Pivot = new(0, 0.5f);
            box.ExtraSize = new(PageWidth, 0);
            box.Offset = new(PageWidth * index, 0);
            box.Active = true;
            ActivePages.Add(page);
            Height = MathF.Max(Height, ShowAndGetPageHeight(page, index));
        }
    }

    public virtual void ClearPages()
    {
        foreach (var page in ActivePages)
            ClearPageAction(page);
        ActivePages.Clear();
    }

    protected virtual void ClearPageAction(T page)
    {
        if (page.Alive)
            page.Node.Destroy();
    }
}
