namespace KivoChess.Core;

/// <summary>A key was bound twice in one context.</summary>
public sealed class EMultipleInstanceException(Type type) : Exception(type.FullName);

/// <summary>A context was registered twice.</summary>
public sealed class EMultipleContextException(Type type) : Exception(type.Name);

/// <summary>A context was asked for a service before it was started.</summary>
public sealed class ENotInitializedException(Type type) : Exception(type.Name);

/// <summary>A service was started, or reported itself started, twice.</summary>
public sealed class EMultipleInitializationException : Exception
{
    public EMultipleInitializationException(Type type) : base(type.FullName) { }
    public EMultipleInitializationException(Type type, string text) : base($"{type.FullName} {text}") { }
}

public sealed class EDependencyException(string text) : Exception(text);
