/*
 * Compares the CRC that CrcCalculator computes for a file with an expected value, synchronously or
 * asynchronously.
 */
namespace KivoChess.Formats;

public static class CrcValidator
{
    public static bool IsFileValid(string path, uint expected) => CrcCalculator.GetCrc(path) == expected;

    public static async Task<bool> IsFileValidAsync(string path, uint expected) =>
        await CrcCalculator.GetCrcAsync(path).ConfigureAwait(false) == expected;
}
