using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Stands in a tab whose awards are all still to be won. Its template says all there is to say.</summary>
public sealed class EmptyRowView : Component;
