using Engine.Content;
using R3;
using Talvik.Common.Services;

namespace Talvik.Tutorials;

/// <summary>
/// Begins when the player accepts an invitation, which waits in the courtyard once another lesson is done: a longer story must not hold up
/// anybody who has come home to spend what they have won.
/// </summary>
public sealed class InvitationTrigger : BaseTutorialTrigger
{
    [Authored(Required = true)] private TutorialDefinition _after = null!;

    /// <summary>What the button says.</summary>
    [Authored(Required = true)] private string _text = "";

    public override void Initialize()
    {
        var lessons = InjectionUtils.GetContainer().Resolve<FtueService>();
        _triggeredSubject.Value = false;
        var invitation = new Invitation(_text, () => _triggeredSubject.Value = true);
        _disposables.Add(Disposable.Create(() => lessons.Withdraw(invitation)));
        _disposables.Add(lessons.ObserveCompletedTutorials().Where(completed => completed.Contains(_after.Id)).Take(1)
            .Subscribe(_ => lessons.Invite(invitation)));
    }
}
