using Engine.Injection;
using Engine.Scenes;
using Talvik.Fight;
using Talvik.Time;

namespace Talvik.Installers;

/// <summary>Binds the services that live as long as a scene with fights.</summary>
public sealed class EncounterInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Single<CombatTimeScaleService>().AtOnce();
        bind.Single<BlowPaceService>().AtOnce();
        bind.Single<AutoCombatService>().AtOnce();
    }
}
