namespace KivoChess.Core;

/// <summary>Thrown when a type is bound twice in a context.</summary>
public sealed class EMultipleInstanceException(Type type) : Exception(type.FullName);

/// <summary>Thrown when a context is registered twice.</summary>
public sealed class EMultipleContextException(Type type) : Exception(type.Name);

/// <summary>Thrown when a service is requested from a context that has not started.</summary>
public sealed class ENotInitializedException(Type type) : Exception(type.Name);

/// <summary>Thrown when a service is started twice, or reports twice that it has started.</summary>
public sealed class EMultipleInitializationException : Exception
{
    public EMultipleInitializationException(Type type)
        : base(type.FullName) { }

    public EMultipleInitializationException(Type type, string text)
        : base($"{type.FullName} {text}") { }
}

public sealed class EDependencyException(string text) : Exception(text);
