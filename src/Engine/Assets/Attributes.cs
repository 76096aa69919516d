namespace KivoChess.Engine;

/// <summary>
/// A field or property that a template may set, by its name without underscore and in camel case.
/// Copies of an object take over these values and nothing else.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A component or data type that templates from downloaded bundles may use.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PackSafeAttribute : Attribute;
