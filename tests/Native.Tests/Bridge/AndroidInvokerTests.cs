/*
 * Checks that a module number leads to one shared native class, so 17 and AppUpdatePlugin give the
 * same object. A number without a module and a module without a class fail with different
 * exceptions, which callers can tell apart.
 */
namespace KivoChess.Native.Tests;

public sealed class AndroidInvokerTests : IDisposable
{
    private readonly Phone _phone = new();

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Modules_are_found_by_their_number()
    {
        Assert.Same(
            AndroidInvoker.GetNativeClass(AndroidModule.AppUpdatePlugin),
            AndroidInvoker.GetNativeClass((AndroidModule)17)
        );
        var unknown = Assert.Throws<ArgumentException>(() => AndroidInvoker.GetNativeClass((AndroidModule)18));
        Assert.Equal("Wrong android module type: 18", unknown.Message);
        Assert.Throws<ArgumentOutOfRangeException>("androidModule", () =>
            AndroidInvoker.GetNativeClass(AndroidModule.EngineUtils)
        );
    }
}
