namespace KivoChess.Chess;

/// <summary>A column of the board, counted from 1 like the rows.</summary>
public enum ChessColumn { A = 1, B, C, D, E, F, G, H }
