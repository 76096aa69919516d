/*
 * Gives the key by which packages find a named resource: Hash adds twelve characters at a time to
 * three words that Mix scrambles, and changing a step would make names miss in existing packages.
 */
namespace KivoChess.Formats;

/// <summary>Computes the hash by which packages store names: lookup2 by Bob Jenkins, over whole UTF-16 units.</summary>
public static class HashValue
{
    private const int Block = 12;

    public static uint Hash(string name)
    {
        uint a = 0x9E3779B9;
        uint b = a;
        uint c = 0;
        int done = 0;
        for (; name.Length - done >= Block; done += Block)
        {
            a += ReadWord(name, done);
            b += ReadWord(name, done + 4);
            c += ReadWord(name, done + 8);
            Mix(ref a, ref b, ref c);
        }

        // The lowest byte of the last word contains the length.
        a += ReadWord(name, done);
        b += ReadWord(name, done + 4);
        // At most 11 characters remain here, 4 + 4 + 3, so the last three shift past the length's
        // byte.
        c += (uint)name.Length + (ReadWord(name, done + 8, units: 3) << 8);
        Mix(ref a, ref b, ref c);
        return c;
    }

    public static void Mix(ref uint a, ref uint b, ref uint c)
    {
        a = (a - b - c) ^ (c >> 13);
        b = (b - c - a) ^ (a << 8);
        c = (c - a - b) ^ (b >> 13);
        a = (a - b - c) ^ (c >> 12);
        b = (b - c - a) ^ (a << 16);
        c = (c - a - b) ^ (b >> 5);
        a = (a - b - c) ^ (c >> 3);
        b = (b - c - a) ^ (a << 10);
        c = (c - a - b) ^ (b >> 15);
    }

    private static uint ReadWord(string name, int start, int units = 4)
    {
        uint word = 0;
        // Characters past the end count as zero. Those above 0xFF overlap the next one and must be
        // added: 0x100 then 'a' gives 0x6200, not 0x6100.
        for (int i = 0; i < units && start + i < name.Length; i++)
            word += (uint)name[start + i] << (8 * i);
        return word;
    }
}
