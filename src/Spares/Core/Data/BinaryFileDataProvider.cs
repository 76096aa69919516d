/*
 * Stores values in files as the bytes of BinarySerializer, while the base class chooses paths and
 * reads, writes and deletes.
 */
using KivoChess.Engine;

namespace KivoChess.Core;

public sealed class BinaryFileDataProvider(Files files, Log log, string prepath) : FileDataProvider(files, log, prepath)
{
    protected override byte[] Encode<T>(T value) => BinarySerializer.Encode(value);

    protected override T Decode<T>(byte[] bytes) => BinarySerializer.Decode<T>(bytes);
}
