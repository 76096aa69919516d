/*
 * Turns the `Item` elements of two XML files into records and packs them as two serialized
 * containers in one compressed package. `Package` does the whole job: `Items` finds the elements,
 * `ReadOpponent` checks the number that both kinds of record need, and the generated formats turn
 * the lists into bytes. An invalid number ends the build with a `BuildMistake` that points to the
 * line.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using KivoChess.Formats;

namespace KivoChess.PackBuilder;

/// <summary>
/// Creates a pack with the configuration of levels and challenges, so that it can be changed without a new version of
/// the game.
/// </summary>
internal static class Balance
{
    /// <summary>Increase this number with each change, because analytics events contain it.</summary>
    private const int Version = 1;

    /// <summary>
    /// The records contain no id and keep the order of the XML files, so moving an `Item` changes
    /// the index of its record.
    /// </summary>
    public static (string Name, string Ending, byte[] Content) Package(Sources source) =>
        (
            "ab_newmodes_pack",
            ".kpk",
            KpkPackageWriter.Pack(
                compress: true,
                [
                    (
                        "levelsBalance",
                        LevelsGeneratedContainer.Format.SerializeContainer(
                            new Levels
                            {
                                Version = Version,
                                All =
                                [
                                    .. Items(source, "data/levels.xml")
                                        .Select(item => new Level { Opponent = ReadOpponent(item) }),
                                ],
                            }
                        )
                    ),
                    (
                        "challengesBalance",
                        ChallengesGeneratedContainer.Format.SerializeContainer(
                            new Challenges
                            {
                                Version = Version,
                                All =
                                [
                                    .. Items(source, "data/challenges.xml")
                                        .Select(item => new Challenge
                                        {
                                            Opponent = ReadOpponent(item),
                                            Position = (string?)item.Attribute("challengeFen"),
                                        }),
                                ],
                            }
                        )
                    ),
                ]
            )
        );

    /// <summary>
    /// Finds the elements at any depth, in the order of the document. A file without any gives an
    /// empty list, not a mistake.
    /// </summary>
    private static IEnumerable<XElement> Items(Sources source, string file) => source.ReadXml(file).Descendants("Item");

    /// <summary>
    /// Accepts whole numbers from 0 to 255: "12" gives 12, while "300", "-1" and a missing
    /// attribute are all reported as a mistake. The message needs the address and line of the
    /// element, so the XML must be loaded with its base URI and line information.
    /// </summary>
    private static byte ReadOpponent(XElement item) =>
        byte.TryParse((string?)item.Attribute("botDifficulty"), CultureInfo.InvariantCulture, out var opponent)
            ? opponent
            : throw new BuildMistake(
                new Uri(item.BaseUri).LocalPath,
                "'botDifficulty' is not a number",
                ((IXmlLineInfo)item).LineNumber
            );
}

// The game reads these records, so the numbers in their attributes must not change.

[KivoSerializerContainer(9, classId: 10, containerVersion: 1)]
public sealed class Levels
{
    /// <summary>
    /// Gets the same number as `Challenges.Version`, because both are filled from one constant.
    /// </summary>
    [KivoSerializerField(1)]
    public int Version;

    [KivoSerializerField(2)]
    public List<Level> All = [];
}

[KivoSerializerClass(11)]
public sealed class Level
{
    [KivoSerializerField(1)]
    public byte Opponent;
}

[KivoSerializerContainer(11, classId: 12, containerVersion: 1)]
public sealed class Challenges
{
    [KivoSerializerField(1)]
    public int Version;

    [KivoSerializerField(2)]
    public List<Challenge> All = [];
}

[KivoSerializerClass(13)]
public sealed class Challenge
{
    [KivoSerializerField(1)]
    public byte Opponent;

    /// <summary>
    /// Copied from `challengeFen` without a check, and null if the item does not have that
    /// attribute.
    /// </summary>
    [KivoSerializerField(2)]
    public string? Position;
}
