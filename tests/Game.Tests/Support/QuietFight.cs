using Engine.Content;
using Engine.Loop;
using Talvik.Entities;
using Talvik.Parties;

namespace Game.Tests;

/// <summary>A party alone on a floor, under the interface of a fight.</summary>
internal sealed class QuietFight : IDisposable
{
    public const string OdellsPanel = "heroes/hero-panel";

    public Play Play { get; } = Play.Scene("tests/controls");
    public Party Party => Play.Service<IPartyService>().LocalPlayerPartyValue!;
    public Character Odell => Party.Members[0];
    public Character Bruna => Party.Members[1];

    public static T Asset<T>(string name) where T : Asset => GameLoop.Current.Scenes.Content!.Get<T>(name);

    public void Dispose() => Play.Dispose();
}
