namespace KivoChess.Engine;

/// <summary>
/// Implemented by components that tell a layout group how large their box should be. The height may depend on the
/// current width of the box.
/// </summary>
public interface ISized
{
    /// <summary>Priority among the components on one box. The highest rank wins, then the largest size.</summary>
    int Rank => 0;

    SizeRequest GetSizeRequest(Axis axis);
}

/// <summary>
/// Requested size along one axis: at least the minimum, the preferred size if there is space, and a share of the
/// remaining space. -1 means no request.
/// </summary>
public readonly record struct SizeRequest(float Min, float Preferred, float Flexible)
{
    public static readonly SizeRequest None = new(-1, -1, -1);

    /// <summary>
    /// Returns the combined request of all components on the box. Sizes that none of them requests are 0, not -1.
    /// </summary>
    public static SizeRequest Of(Box box, Axis axis)
    {
        RankedSize min = new();
        RankedSize preferred = new();
        RankedSize flexible = new();
        var components = box.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ISized sized || !components[i].Enabled)
                continue;
            var request = sized.GetSizeRequest(axis);
            min.Add(request.Min, sized.Rank);
            preferred.Add(request.Preferred, sized.Rank);
            flexible.Add(request.Flexible, sized.Rank);
        }
        // Without other requests, uses the size that code or template has set. A size from a group must not count,
        // otherwise a row could not shrink again.
        if (min.Size < 0 && preferred.Size < 0)
            min.Size = box.RequestedSize.Get(axis);
        var least = Math.Max(min.Size, 0);
        return new(least, Math.Max(preferred.Size, least), Math.Max(flexible.Size, 0));
    }

    private struct RankedSize()
    {
        public float Size = -1;
        private int _rank;

        public void Add(float size, int rank)
        {
            if (size < 0 || (Size >= 0 && rank < _rank))
                return;
            Size = Size < 0 || rank > _rank ? size : Math.Max(size, Size);
            _rank = rank;
        }
    }
}
