using Engine.Injection;
using Engine.Scenes;
using Talvik.Combat;

namespace Talvik.Installers;

/// <summary>What lives as long as a place in which one fights. A line that only names something keeps its place until it is built.</summary>
public sealed class EncounterInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        // CombatTimeScaleService: IDisposable, at once
        bind.Single<AutoCombatService>().And<IDisposable>().AtOnce();
    }
}
