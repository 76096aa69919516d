namespace KivoChess.Native;

/// <summary>Why something that the game survived went wrong. Events carry the names.</summary>
public enum HandledExceptionReason { no_data, invalid_value, parse_error, no_file, read_exception, write_exception, download_error }
