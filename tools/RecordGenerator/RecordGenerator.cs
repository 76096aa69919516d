using Microsoft.CodeAnalysis;

namespace KivoChess.RecordGenerator;

/// <summary>
/// Writes, while the compiler runs, the code that stores and reads each record class marked with KivoSerializer attributes:
/// GameSave gets GameSaveGeneratedClass for its body and, as a root record, GameSaveGeneratedContainer.
/// A record that cannot be stored stops the build with an #error in its generated file.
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
                });
            context.RegisterSourceOutput(files, (output, file) => output.AddSource(file.Name, file.Code));
        }

        var lost = context.SyntaxProvider.ForAttributeWithMetadataName(
            "KivoChess.Formats." + RecordClass.FieldAttribute,
            (_, _) => true,
            (found, _) => (Name: found.TargetSymbol.ToDisplayString(), Fault: RecordClass.GetMemberError(found.TargetSymbol)));
        context.RegisterSourceOutput(lost.Where(member => member.Fault is not null), (output, member) =>
            output.AddSource(member.Name + ".g.cs", $"#error {member.Name} {member.Fault}."));
    }
}
