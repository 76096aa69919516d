using KivoChess.Formats;

namespace KivoChess.Awards.Tests;

/// <summary>Binary formats of saved awards and of requests to the service.</summary>
public sealed class AwardsSerializersTests
{
    [Fact]
    public void Empty_objects_are_written_byte_for_byte()
    {
        Assert.Equal(
            "01"
                + "0100"
                + "0100"
                + "13000000"
                + "0800"
                + "1b000000"
                + "04000000"
                + "0102"
                + "01d1d0"
                + "02d1d0"
                + "01"
                + "0000"
                + "0000",
            Hex(AwardsSystemSerializer.Serialize(new AwardsCatalogRequestModel()))
        );
        Assert.Equal(
            "01"
                + "0a00"
                + "0100"
                + "13000000"
                + "3600"
                + "49000000"
                + "12000000"
                + "0109"
                + "01d0"
                + "02cc"
                + "03c8"
                + "04c8"
                + "05c8"
                + "06c8"
                + "07cc"
                + "08d214"
                + "09d215"
                + "1408"
                + "01cd"
                + "02cc"
                + "03cc"
                + "04cf"
                + "05c8"
                + "06c8"
                + "07cc"
                + "08cc"
                + "1506"
                + "01cd"
                + "02cc"
                + "03cc"
                + "04cf"
                + "05c8"
                + "06c8"
                + "01"
                + "0000"
                + "00000000"
                + "00000000"
                + "00000000"
                + "0000"
                + "0000",
            Hex(AwardsDataModelsSerializer.Serialize(new AwardsDataModel()))
        );
        Assert.Equal(
            "020201d3cdcf02d3cdcf" + "02" + "0000" + "0000",
            Hex(AwardsDataModelsSerializer.Serialize(new AwardsSyncData()))[38..]
        );
    }

    [Fact]
    public void An_entry_of_the_catalogue_is_written_byte_for_byte()
    {
        var catalogue = new AwardsCatalogResponseModel
        {
            Cdn = ["a/"],
            Content =
            [
                new()
                {
                    Res = "r",
                    Crc = [1, 2],
                    Version = 3,
                    Meta = new()
                    {
                        AwardId = 4,
                        SetId = 5,
                        Weight = 6,
                        Type = "dc",
                        UiParams = new() { ["dc_month"] = "7" },
                    },
                },
            ],
        };

        Assert.Equal(
            "0302"
                + "01d1d0"
                + "02d104"
                + "0404"
                + "01d0"
                + "02d1cd"
                + "03c9"
                + "0405"
                + "0506"
                + "01cd"
                + "02cd"
                + "03ca"
                + "04d0"
                + "05d3d0d0"
                + "06d3d0d0"
                + "03"
                + "0100"
                + "0200612f"
                + "0100"
                + "010072"
                + "0200"
                + "01000000"
                + "02000000"
                + "03"
                + "04000000"
                + "05000000"
                + "0600"
                + "02006463"
                + "0000"
                + "0100"
                + "080064635f6d6f6e7468"
                + "010037",
            Hex(AwardsSystemSerializer.Serialize(catalogue))[38..]
        );
    }

    [Fact]
    public void Missing_values_are_read_as_empty()
    {
        Assert.True(
            AwardsSystemSerializer.TryDeserialize(
                AwardsSystemSerializer.Serialize(new AwardsCatalogResponseModel { Content = [new() { Meta = new() }] }),
                out AwardsCatalogResponseModel? read
            )
        );

        var entry = read.Content.Single();
        Assert.Empty(read.Cdn);
        Assert.Equal(("", "", 0u), (entry.Res, entry.Meta!.Type, entry.GetCrc(1)));
        Assert.Empty(entry.Meta.Localization);
        Assert.False(AwardsSystemSerializer.TryDeserialize([], out AwardsCatalogResponseModel? none));
        Assert.Null(none);
    }

    private static string Hex(byte[] bytes) => Convert.ToHexStringLower(bytes);
}
