/*
 * Checks that CreateHash joins its five parts in order, without separators, and returns the
 * SHA-256 digest in lower-case hexadecimal digits.
 */
namespace KivoChess.Tournaments.Tests;

public sealed class RequestHeadersBuilderTests
{
    [Fact]
    // Printf 'cup-1{"games":[]}playerchess-eveningsdevice' | sha256sum.
    public void The_digest_of_a_request_is_the_SHA256_of_all_its_parts() =>
        Assert.Equal(
            "a712fd219466bedd0e003504b915db39eb732204d12b8ffb70c937a9f0a941db",
            RequestHeadersBuilder.CreateHash("cup-1", """{"games":[]}""", "player", "chess-evenings", "device")
        );
}
