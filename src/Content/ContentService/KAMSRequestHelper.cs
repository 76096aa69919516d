using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Whose routines the content service's client runs; it outlives all scenes.</summary>
internal sealed class KAMSRequestHelper : Component
{
    public static KAMSRequestHelper Create()
    {
        var node = new Node("[KAMS]RequestHelper");
        node.KeepAcrossScenes();
        return node.Add<KAMSRequestHelper>();
    }
}
