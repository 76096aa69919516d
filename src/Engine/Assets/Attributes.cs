namespace KivoChess.Engine;

/// <summary>
/// Marks a field or property that templates can set, under its name in camel case without underscore. Copying an object
/// copies only these values. References to nodes and components of a copied tree lead to their copies. All other
/// objects are shared by the copies.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>
/// Marks a component or data type that templates from downloaded bundles may use. Before you mark a type, ask what the
/// worst template could do with it: each field may have any value or none, and there may be thousands of these objects.
/// The result may look wrong, but must not hang, fill the memory, reach beyond its own tree, or call anything by name.
/// Derived types need their own mark.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PackSafeAttribute : Attribute;
