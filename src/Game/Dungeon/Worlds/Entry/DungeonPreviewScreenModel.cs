using Engine.Ui;
using Engine.Values;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Worlds;

/// <summary>The last screen before a run: what waits in the realm, and who and what goes there. Realm levels count from 0.</summary>
public sealed class DungeonPreviewScreenModel
{
    public string DungeonName = "";
    public Colour NameGradientTop = Colour.White;
    public Colour NameGradientBottom = Colour.White;
    public int LastSeenEvolutionLevel;
    public int EvolutionLevel;
    public Sprite? RealmBackground;

    /// <summary>What the quest of this level asks; none after the last quest.</summary>
    public string? QuestObjective;
    public List<DungeonBranchThemeModel> DungeonBranchThemes = [];

    public bool HasBoss;
    public string BossName = "";
    public EnemyPanelModel? Boss;
    public List<ElementIconModel> EnemyElements = [];

    /// <summary>All foes but the boss, the toughest first.</summary>
    public List<EnemyPanelModel> Enemies = [];

    public SquadRatingModel? SquadRating;

    /// <summary>The squad in formation order, then the empty slots.</summary>
    public List<SquadMemberPanelModel> SquadPanels = [];
    public CtaModel EditSquadCta = new();
    public CtaModel QuestCta = new();

    /// <summary>Whether the player owns any, in use or not.</summary>
    public bool HasSummons, HasPotions;
    public Sprite? CurrentSummon;
    public string? CurrentSummonName;
    public ElementIconModel CurrentSummonElement = new(null);
    public int CurrentSummonLevel;
    public CtaModel SummonCta = new();
    public Sprite? CurrentPotion;
    public string? CurrentPotionName;
    public int CurrentPotionCount, CurrentPotionsOwned;
    public Colour CurrentPotionColour = Colour.White;
    public CtaModel PotionCta = new();

    public Action? OnConfirmClicked;
    public Action? OnDismissClicked;
    public Action? OnEditSquadClicked;
    public Action? OnElementsClicked;
    public Action? OnViewEnemiesClicked;
    public Action? OnQuestsClicked;
    public Action? OnSelectSummonClicked;
    public Action? OnSelectPotionsClicked;

    /// <summary>Notes that the player has been shown the new realm level.</summary>
    public Action? OnLevelUpAnimFinished;
}
