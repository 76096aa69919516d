using Microsoft.CodeAnalysis;

namespace KivoChess.RecordGenerator;

/// <summary>
/// Generates the code that saves and reads record classes with KivoSerializer attributes, such as
/// `GameSaveGeneratedClass` for `GameSave`. Records that are saved as a file of their own also get a class such as
/// `GameSaveGeneratedContainer`. If a record cannot be saved, its generated file contains an #error, which stops the
/// build.
/// </summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        foreach (string attribute in new[] { RecordClass.ClassAttribute, RecordClass.ContainerAttribute })
        {
            var files = context.SyntaxProvider.ForAttributeWithMetadataName(
                "KivoChess.Formats." + attribute,
                (_, _) => true,
                (found, _) =>
                {
                    var record = RecordClass.FromType((INamedTypeSymbol)found.TargetSymbol)!;
                    return (Name: found.TargetSymbol.ToDisplayString() + ".g.cs", Code: RecordWriter.Write(record));
                }
            );
            context.RegisterSourceOutput(files, (output, file) => output.AddSource(file.Name, file.Code));
        }

        var lost = context.SyntaxProvider.ForAttributeWithMetadataName(
            "KivoChess.Formats." + RecordClass.FieldAttribute,
            (_, _) => true,
            (found, _) =>
                (Name: found.TargetSymbol.ToDisplayString(), Fault: RecordClass.GetMemberError(found.TargetSymbol))
        );
        context.RegisterSourceOutput(lost.Where(member => member.Fault is not null), (output, member) =>
            output.AddSource(member.Name + ".g.cs", $"#error {member.Name} {member.Fault}.")
        );
    }
}
