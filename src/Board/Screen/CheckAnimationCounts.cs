namespace KivoChess.Board;

/// <summary>Counts the checks that one side has given move after move. Only the first two are celebrated.</summary>
public abstract class BaseCheckAnimationCountProvider
{
    private const int ConsistentChecksCount = 2;

    public int ChecksCount { get; private set; }
    public bool CanShowCheck => ChecksCount < ConsistentChecksCount;

    public void IncreaseChecksCount() => ChecksCount = Math.Min(ChecksCount + 1, ConsistentChecksCount);
    public void Reset() => ChecksCount = 0;
}

public sealed class PlayerCheckAnimationCountProvider : BaseCheckAnimationCountProvider;
public sealed class OpponentCheckAnimationCountProvider : BaseCheckAnimationCountProvider;
