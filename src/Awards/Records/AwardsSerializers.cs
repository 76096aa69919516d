/*
 * Offers typed entry points to the generated container classes, with a Serialize and a
 * TryDeserialize for each model. AwardsSystemSerializer handles the messages of the services, and
 * AwardsDataModelsSerializer handles the player's own data. The compiler picks the overload of
 * TryDeserialize by the type of the out variable, so callers have to name that type instead of
 * writing var. Neither class keeps any state.
 */
using System.Diagnostics.CodeAnalysis;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// Reads and writes the messages between the game and the award services. Invalid data is reported, and false is
/// returned.
/// </summary>
public static class AwardsSystemSerializer
{
    /// <summary>
    /// Requests and responses can both be written and read here, so either end of an exchange can
    /// use this class.
    /// </summary>
    public static byte[] Serialize(AwardsCatalogRequestModel item) =>
        AwardsCatalogRequestModelGeneratedContainer.SerializeContainer(item);

    public static byte[] Serialize(AwardsCatalogResponseModel item) =>
        AwardsCatalogResponseModelGeneratedContainer.SerializeContainer(item);

    public static byte[] Serialize(AwardsMigrationRequestModel item) =>
        AwardsMigrationRequestModelGeneratedContainer.SerializeContainer(item);

    public static byte[] Serialize(AwardsMigrationResponseModel item) =>
        AwardsMigrationResponseModelGeneratedContainer.SerializeContainer(item);

    public static byte[] Serialize(UserAwardsResponseModel item) =>
        UserAwardsResponseModelGeneratedContainer.SerializeContainer(item);

    public static byte[] Serialize(UserClaimedAwardsModel item) =>
        UserClaimedAwardsModelGeneratedContainer.SerializeContainer(item);

    /// <summary>
    /// Check the result before using the item, which is promised to be non-null only for true.
    /// </summary>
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

/// <summary>Reads and writes the data that is saved on the device.</summary>
public static class AwardsDataModelsSerializer
{
    /// <summary>
    /// Writes VersionStr too, which AwardsMigrator compares later to decide what to migrate.
    /// Awards, IsNew and IsComplete have no field number, as they are computed from the stored
    /// members.
    /// </summary>
    public static byte[] Serialize(AwardsDataModel item) => AwardsDataModelGeneratedContainer.SerializeContainer(item);

    /// <summary>
    /// Holds only award ids with their times, so options, seen marks and the progress of cups are
    /// not in these bytes.
    /// </summary>
    public static byte[] Serialize(AwardsSyncData item) => AwardsSyncDataGeneratedContainer.SerializeContainer(item);

    /// <summary>
    /// The lists and VersionStr of a loaded item never read as null, because their getters replace
    /// null with an empty value.
    /// </summary>
    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsDataModel? item) =>
        AwardsDataModelGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);

    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out AwardsSyncData? item) =>
        AwardsSyncDataGeneratedContainer.DeserializeContainerSafe(bytes, out item, out _);
}
