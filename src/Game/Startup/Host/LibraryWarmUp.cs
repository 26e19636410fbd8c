using Engine.Injection;
using Talvik.Files;
using Talvik.Saves;

namespace Talvik.Host;

/// <summary>
/// Libraries spend tenths of a second on their first use. This spends them on spare processors while the content is loaded.
/// </summary>
public static class LibraryWarmUp
{
    public static void Begin()
    {
        Task.Factory.StartNew(UseContainer, TaskCreationOptions.LongRunning);
        Task.Factory.StartNew(UseSaveFormat, TaskCreationOptions.LongRunning);
    }

    private static void UseContainer()
    {
        using var parent = Container.Build(static bind => bind.Single<JSONService>().AtOnce());
        using var child = parent.CreateChild(static bind => bind.Value("value", id: "id").AtOnce());
        child.ResolveAll<JSONService>();
    }

    private static void UseSaveFormat()
    {
        var json = new JSONService();
        byte[] save = json.Serialise(new SaveData());
        json.Deserialise<SaveData>(save);
        json.HasUnknownKeys<SaveData>(save);
    }
}
