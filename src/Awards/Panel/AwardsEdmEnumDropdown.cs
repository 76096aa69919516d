/*
 * Fills a drop-down list with the names of an enum's values at each activation and turns the
 * chosen position back into a value.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>A list to choose one of the values of an enum.</summary>
public abstract class AwardsEdmEnumDropdownBase<T> : Component
    where T : struct, Enum
{
    [Authored]
    private DropDownList _dropdown = null!;

    /// <summary>
    /// The position fits as an index because GetNames and GetValues use the same order.
    /// </summary>
    public virtual T GetValue() => Enum.GetValues<T>()[_dropdown.Value];

    protected override void OnActivated() => _dropdown.Show(Enum.GetNames<T>(), 0);
}

public sealed class AwardsEdmEnumDropdownAwardType : AwardsEdmEnumDropdownBase<AwardType>;

public sealed class AwardsEdmEnumDropdownEventType : AwardsEdmEnumDropdownBase<AwardEventType>;

public sealed class AwardsEdmEnumDropdownFrameType : AwardsEdmEnumDropdownBase<AwardFrameType>;
