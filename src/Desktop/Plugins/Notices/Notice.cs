namespace KivoChess.Desktop;

/// <param name="At">UTC.</param>
/// <param name="IsHandedOver">The desktop will show it, or has done so.</param>
internal sealed record Notice(int Id, string Title, string Text, DateTime At, bool IsHandedOver = false);
