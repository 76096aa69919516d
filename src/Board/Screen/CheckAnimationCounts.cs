namespace KivoChess.Board;

/// <summary>Counts how many checks in a row one side has given, because only the first two are announced.</summary>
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
