/*
 * Mirrors into the trigger's value whether the referenced lesson's id is among the completed ones,
 * each time the service publishes that collection, so a lesson already in it when published counts
 * too.
 */
using Engine.Content;
using R3;
using Talvik.Common.Services;

namespace Talvik.Tutorials;

/// <summary>Begins when another lesson is done.</summary>
public sealed class TutorialCompletedTrigger : BaseTutorialTrigger
{
    [Authored(Required = true)] private TutorialDefinition _tutorial = null!;

    public TutorialDefinition Tutorial => _tutorial;

    public override void Initialize() => _disposables.Add(InjectionUtils.GetContainer().Resolve<FtueService>().ObserveCompletedTutorials()
        .Subscribe(completed => _triggeredSubject.Value = completed.Contains(_tutorial.Id)));
}
