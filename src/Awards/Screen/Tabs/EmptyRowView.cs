using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Shown in a tab in which the player has not won any awards yet. All texts are in its template.</summary>
public sealed class EmptyRowView : Component;
