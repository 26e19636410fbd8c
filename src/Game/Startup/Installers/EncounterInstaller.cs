using Engine.Injection;
using Engine.Scenes;
using Talvik.Fight;
using Talvik.Time;

namespace Talvik.Installers;

/// <summary>What lives as long as a place in which one fights.</summary>
public sealed class EncounterInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Single<CombatTimeScaleService>().And<IDisposable>().AtOnce();
        bind.Single<AutoCombatService>().And<IDisposable>().AtOnce();
    }
}
