namespace KivoChess.Engine;

/// <summary>
/// Answers groups that ask how large a box should be. Heights may depend on the width that the box has by then.
/// </summary>
public interface ISized
{
    /// <summary>Where several on one box have an opinion, the highest rank wins, then the largest size.</summary>
    int Rank => 0;

    SizeRequest GetSizeRequest(Axis axis);
}

/// <summary>
/// How large something would like to be along one axis: never below the minimum, the preferred size if there is room,
/// and its share of what is left over. -1 stands for "no opinion".
/// </summary>
public readonly record struct SizeRequest(float Min, float Preferred, float Flexible)
{
    public static readonly SizeRequest None = new(-1, -1, -1);

    /// <summary>What everything on the box wishes together, with nothing left open.</summary>
    public static SizeRequest Of(Box box, Axis axis)
    {
        RankedSize min = new(), preferred = new(), flexible = new();
        var components = box.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ISized sized || !components[i].Enabled) continue;
            var request = sized.GetSizeRequest(axis);
            min.Add(request.Min, sized.Rank);
            preferred.Add(request.Preferred, sized.Rank);
            flexible.Add(request.Flexible, sized.Rank);
        }
        // The size that code or template gave counts where nobody objects, never the one a group gave: a row could not shrink again.
        if (min.Size < 0 && preferred.Size < 0) min.Size = box.RequestedSize.Get(axis);
        var least = Math.Max(min.Size, 0);
        return new(least, Math.Max(preferred.Size, least), Math.Max(flexible.Size, 0));
    }

    private struct RankedSize()
    {
        public float Size = -1;
        private int _rank;

        public void Add(float size, int rank)
        {
            if (size < 0 || (Size >= 0 && rank < _rank)) return;
            Size = Size < 0 || rank > _rank ? size : Math.Max(size, Size);
            _rank = rank;
        }
    }
}
