using R3;
using Talvik.Potions;
using Talvik.Screens.Economy;
using Talvik.Time;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at one brew after the other for as long as one is of the wanted kind and its slot is on the screen.</summary>
public abstract class AbstractBrewSlotStep : AbstractPointingStep
{
    public override void Initialize()
    {
        base.Initialize();
        var time = Container.Resolve<TimeService>();
        var wanted = Container.Resolve<PotionCraftingService>().ObservePotionSlots()
            .Select(slots => Observable.EveryUpdate()
                .Select(_ => slots.Select(static slot => slot.Deadline)
                .FirstOrDefault(deadline => deadline is { } at && Wants(at <= time.Now)))
                .DistinctUntilChanged()).Switch();
        Keep(wanted.Subscribe(deadline =>
        {
            var view = Guide.Views<PotionCraftingSlotViewModel>().Find(slot => slot.Model?.BrewingFinished == deadline);
            if (deadline == null || view == null) Complete();
            else Ftue.ShowFingerPointer(view.Button);
        }));
    }

    private protected abstract bool Wants(bool isDue);
}
