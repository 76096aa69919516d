/*
 * Stores values in files as compressed BinarySerializer bytes; the base class handles paths and
 * files.
 */
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core;

public sealed class CompressedBinaryFileDataProvider(Files files, Log log, string prepath)
    : FileDataProvider(files, log, prepath)
{
    protected override byte[] Encode<T>(T value) => GZipUtils.Compress(BinarySerializer.Encode(value));

    /// <summary>
    /// If decompression returns null, the serializer gets an empty array instead.
    /// </summary>
    protected override T Decode<T>(byte[] bytes) => BinarySerializer.Decode<T>(GZipUtils.DecompressFile(bytes) ?? []);
}
