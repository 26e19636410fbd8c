using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Common.Services;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>A condition authored inside an asset. It finds its services when it is observed, and holds nothing to release.</summary>
public abstract class GameCondition : IGameCondition
{
    /// <summary>Seconds of play between two explanations in fights. Nobody takes in a second one at once.</summary>
    private const double Apart = 20;

    /// <summary>Seconds that must be left before a great blow when whoever explains something has finished.</summary>
    private const float Left = 1.5f;

    public abstract Observable<bool> ObserveConditionsMet();

    public void Dispose() => GC.SuppressFinalize(this);

    protected static T Service<T>() where T : class => InjectionUtils.GetContainer().Resolve<T>();

    /// <summary>
    /// Whether a lesson may stop the fight now. It would throw out one that runs, and should not break into what the player presses, nor into the
    /// last moment of a threat; one lesson is enough for each room; and a boss's fight is an exam.
    /// </summary>
    /// <param name="isUrgent">It tells what the player has to do at this moment, so it may be the second one, and come during an exam.</param>
    /// <param name="apart">Seconds of play since the last explanation, at least.</param>
    protected static bool MayBreakIn(bool isUrgent = false, double apart = Apart)
    {
        var lessons = Service<FtueService>();
        return lessons.ActiveTutorial == null && GameTime.Seconds >= lessons.LastEnd + apart
            && GreatBlows.FindNext(Service<CombatService>()) is not { RemainingCharge: < Left }
            && (isUrgent || (lessons.LastEnd <= Service<EncounterService>().ArrivedAt && !Service<CombatService>().IsOfBoss))
            && Service<IPartyService>().LocalPlayerPartyValue?.Object.Get<PlayerController>() is { IsResting: true };
    }

    protected static Observable<bool> ObserveOwned(InventoryItemQuantity wanted) => wanted.Item == null
        ? Observable.Return(wanted.Quantity <= 0)
        : Service<InventoryService>().ObserveItemQuantity(wanted.Item).Select(owned => owned >= wanted.Quantity);
}
