using Talvik.Audio;
using Talvik.Summons;

namespace Talvik.Rewards;

/// <summary>A summon that has just been won.</summary>
public sealed class SummonUnlockedScreenModel : RewardScreenModel
{
    public required CommonSummonInfoModel CommonSummonModel;
    public AudioDefinition? RevealSound;

    /// <summary>Takes it along from now on, in place of the one before. None if it comes along already.</summary>
    public Action? EquipClicked;
}
