using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Converts the game's records to bytes and back.</summary>
public sealed class KivoChessSerializer : IBinarySerializer
{
    private static readonly Dictionary<Type, RecordContainer> _containers = new RecordContainer[]
    {
        GameSaveGeneratedContainer.Format,
        GameProfileDataGeneratedContainer.Format,
        HintVisualDataGeneratedContainer.Format,
        TutorialDataGeneratedContainer.Format,
        HintsReminderDataGeneratedContainer.Format,
        MatchSaveGeneratedContainer.Format,
        GameOptionDataGeneratedContainer.Format,
        ProgressSaveGeneratedContainer.Format,
        LevelsDataGeneratedContainer.Format,
        LevelDataGeneratedContainer.Format,
        ChallengesDataGeneratedContainer.Format,
        ChallengeDataGeneratedContainer.Format,
    }.ToDictionary(container => container.RecordType);

    /// <summary>Serializes a record by its actual class, which can differ from <typeparamref name="T"/>.</summary>
    public byte[] Serialize<T>(T data) =>
        data is not null && _containers.TryGetValue(data.GetType(), out var container)
            ? container.SerializeContainer(data)
            : throw UnexpectedType<T>();

    /// <summary>
    /// Reads a record. Throws if the bytes contain no such record. Never returns <paramref name="defaultValue"/>, which
    /// only the interface needs: the caller decides whether to use it.
    /// </summary>
    public T Deserialize<T>(byte[]? bytes, T defaultValue)
    {
        if (!_containers.TryGetValue(typeof(T), out var container))
            throw UnexpectedType<T>();
        return container.TryDeserialize(bytes ?? [], out var record, out var problem)
            ? (T)record
            : throw new InvalidDataException(problem.Message, problem);
    }

    /// <summary>Reads a record from downloaded data. Returns false with the error if it cannot be read.</summary>
    public static bool TryDeserialize<T>(
        byte[] bytes,
        [NotNullWhen(true)] out T? record,
        [NotNullWhen(false)] out Exception? problem
    )
        where T : class
    {
        var done = _containers[typeof(T)].TryDeserialize(bytes, out var read, out problem);
        record = (T?)read;
        return done;
    }

    private static ArgumentException UnexpectedType<T>() => new($"unexpected type: {typeof(T).FullName}");
}
