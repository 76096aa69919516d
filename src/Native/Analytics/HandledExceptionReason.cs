namespace KivoChess.Native;

/// <summary>Reason for an error that did not stop the game. These names are sent in events.</summary>
public enum HandledExceptionReason
{
    no_data,
    invalid_value,
    parse_error,
    no_file,
    read_exception,
    write_exception,
    download_error,
}
