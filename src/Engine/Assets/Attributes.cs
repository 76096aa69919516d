namespace KivoChess.Engine;

/// <summary>
/// A field or property that a template may set, by its name without underscore and in camel case.
/// Copies of an object take over these values and nothing else. References into the tree then point into the copy, also
/// those in lists and structs; a class that is neither node nor component is shared by all copies.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>
/// A component or data type that templates from downloaded bundles may use. Before you mark one, ask what the worst template
/// could do with it: every field may hold any value or nothing at all, and there may be thousands of it. It may look wrong then,
/// but not hang, fill the memory, reach beyond its own tree, or call anything by name. Derived types are marked by themselves.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PackSafeAttribute : Attribute;
