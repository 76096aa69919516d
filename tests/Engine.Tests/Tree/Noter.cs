namespace KivoChess.Engine.Tests.Tree;

/// <summary>The calls that all <see cref="Noter"/> components of a world have received.</summary>
internal sealed class Journal
{
    public List<string> Lines = [];
}

/// <summary>Component that notes each call of its hooks in the <see cref="Journal"/>.</summary>
internal sealed class Noter : Component, IFrameHook
{
    public Node? Partner;

    private void Note(string what) => World.Shared<Journal>().Lines.Add($"{Node.Name} {what}");

    protected override void OnCreated() => Note("created");

    protected override void OnActivated() => Note("activated");

    protected override void OnStarted() => Note("started");

    protected override void OnDeactivated() => Note("deactivated");

    protected override void OnDestroyed() => Note($"destroyed, partner alive: {Partner.IsAlive()}");

    public void OnFrame() => Note("frame");
}
