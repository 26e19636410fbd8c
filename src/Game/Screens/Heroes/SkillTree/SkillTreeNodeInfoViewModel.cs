using Engine.Injection;
using R3;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Talvik.Screens.Heroes;

/// <summary>The note of the hero page that explains the supercharge's modifier.</summary>
public sealed class SkillTreeNodeInfoViewModel : SkillNoteViewModel<SkillTreeNodeInfoModel>
{
    [Inject] private readonly CharacterService _characterService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_characterService.ObserveSuperchargeModifierInfoModel().Subscribe(model => Model = model));
    }
}
