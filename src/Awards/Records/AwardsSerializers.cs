using System.Diagnostics.CodeAnalysis;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>What the game and the awards services send each other. What cannot be read is reported and answered with false.</summary>
public static class AwardsSystemSerializer
{
    public static byte[] Serialize(AwardsCatalogRequestModel item) => AwardsCatalogRequestModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(AwardsCatalogResponseModel item) => AwardsCatalogResponseModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(AwardsMigrationRequestModel item) => AwardsMigrationRequestModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(AwardsMigrationResponseModel item) => AwardsMigrationResponseModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(UserAwardsResponseModel item) => UserAwardsResponseModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(UserClaimedAwardsModel item) => UserClaimedAwardsModelGeneratedContainer.SerializeContainer(item);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsCatalogRequestModel? item) =>
        AwardsCatalogRequestModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsCatalogResponseModel? item) =>
        AwardsCatalogResponseModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsMigrationRequestModel? item) =>
        AwardsMigrationRequestModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsMigrationResponseModel? item) =>
        AwardsMigrationResponseModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out UserAwardsResponseModel? item) =>
        UserAwardsResponseModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out UserClaimedAwardsModel? item) =>
        UserClaimedAwardsModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);
}

/// <summary>The same for what stays on the device.</summary>
public static class AwardsDataModelsSerializer
{
    public static byte[] Serialize(AwardsDataModel item) => AwardsDataModelGeneratedContainer.SerializeContainer(item);
    public static byte[] Serialize(AwardsSyncData item) => AwardsSyncDataGeneratedContainer.SerializeContainer(item);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsDataModel? item) =>
        AwardsDataModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsSyncData? item) =>
        AwardsSyncDataGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);
}
