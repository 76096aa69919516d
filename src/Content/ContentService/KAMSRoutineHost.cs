using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Runs the routines of the content service's client. Kept across scenes.</summary>
internal sealed class KAMSRoutineHost : Component
{
    public static KAMSRoutineHost Create()
    {
        var node = new Node("[KAMS]RequestHelper");
        node.KeepAcrossScenes();
        return node.Add<KAMSRoutineHost>();
    }
}
