using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Roster;
using Talvik.Saves;

namespace Talvik.SkillTree;

/// <summary>Keeps what each hero has learnt, and lets them learn more for the points that their ranks earn.</summary>
public sealed partial class SkillTreeService : ISaveHandler
{
    private readonly Dictionary<CharacterConfig, SkillTreeState> _skillTreeStates = [];
    private readonly Event<CharacterConfig> _stateChanged = new();
    private readonly Event<(CharacterConfig Character, SkillTreeNode Node)> _nodeUnlocked = new();
    private readonly CharacterConfigDB _characterConfigDB;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SaveService _saveService = null!;

    public SkillTreeService(CharacterConfigDB characterConfigDB)
    {
        _characterConfigDB = characterConfigDB;
        ResetState();
    }

    /// <summary>Points that wait to be spent.</summary>
    public int GetSkillPoints(CharacterConfig character) =>
        _characterService.GetTotalSkillPointsOfCharacter(character) - GetSpentSkillPoints(character);

    /// <summary>
    /// The same, but none while every skill that is left costs more or asks for others first: badges call only for what can be done.
    /// </summary>
    public int GetUsableSkillPoints(CharacterConfig character)
    {
        if (Find(character) is not { } state) return 0;
        int points = GetSkillPoints(character);
        return state.All.Any(branch => branch.Nodes.Find(static node => !node.Unlocked)?.Node is { } next
            && next.Cost <= points && next.SpentSkillPointsRequired <= state.SkillPointsSpent) ? points : 0;
    }

    public int GetSpentSkillPoints(CharacterConfig character) => Find(character)?.SkillPointsSpent ?? 0;

    /// <summary>Buys a level, if its turn has come and there are points enough.</summary>
    public void UnlockNode(CharacterConfig character, SkillTreeNode node)
    {
        if (Find(character) is not { } state || !CanReachNode(character, node)) return;
        if (GetSkillPoints(character) < node.Cost || state.SkillPointsSpent < node.SpentSkillPointsRequired) return;
        var found = state.All.SelectMany(static branch => branch.Nodes).First(known => known.Node == node);
        if (found.Unlocked) return;
        found.Unlocked = true;
        state.SkillPointsSpent += node.Cost;
        _saveService.Save();
        _stateChanged.Publish(character);
        _nodeUnlocked.Publish((character, node));
    }

    /// <summary>Spends the first point of a hero who knows nothing yet: there is nothing else that it could buy.</summary>
    public void LearnSupercharge(CharacterConfig character)
    {
        if (GetSpentSkillPoints(character) == 0 && Find(character)?.BaseSkill.Shown?.Node is { } first) UnlockNode(character, first);
    }

    /// <summary>Forgets everything and gives the points back.</summary>
    public void ResetSkillTree(CharacterConfig character)
    {
        if (character.SkillTree == null) return;
        _skillTreeStates[character] = new SkillTreeState(character.SkillTree);
        _stateChanged.Publish(character);
        _saveService.Save();
        _purchaseVisible.Value = false;
    }

    public void ResetState()
    {
        _skillTreeStates.Clear();
        foreach (var character in _characterConfigDB.GetAllConfigs())
            if (character.SkillTree != null) _skillTreeStates[character] = new SkillTreeState(character.SkillTree);
    }

    /// <summary>What a hero can do besides their own attacks.</summary>
    public List<Ability> GetAbilities(CharacterConfig character) => Find(character) is { } state
        ? [.. state.Branches.Append(state.BaseSkill).Select(static branch => branch.Current?.Ability).OfType<Ability>()]
        : [];

    public List<AbilityModifier> GetAbilityModifiers(CharacterConfig character) =>
        Find(character)?.All.SelectMany(static branch => branch.Current?.AbilityModifiers ?? []).ToList() ?? [];

    /// <summary>Silent for a hero who has no tree.</summary>
    public Observable<SkillTreeState> ObserveSkillTreeState(CharacterConfig character) =>
        _stateChanged.Prepend(character).Where(changed => changed == character).Select(Find).Where(static state => state != null)!;

    public Observable<IReadOnlyDictionary<CharacterConfig, SkillTreeState>> ObserveAllSkillTreeStates() =>
        _stateChanged.AsUnitObservable().Prepend(Unit.Default)
            .Select(_ => (IReadOnlyDictionary<CharacterConfig, SkillTreeState>)_skillTreeStates);

    public Observable<(CharacterConfig Character, SkillTreeNode Node)> ObserveNodeUnlocked() => _nodeUnlocked;

    /// <summary>Whether all earlier levels of the node's skill are learnt.</summary>
    public bool CanReachNode(CharacterConfig character, SkillTreeNode node)
    {
        if (Find(character) is not { } state) return false;
        var branch = state.All.FirstOrDefault(known => known.Nodes.Exists(entry => entry.Node == node));
        return branch != null && branch.Nodes.TakeWhile(entry => entry.Node != node).All(static entry => entry.Unlocked);
    }

    /// <summary>Looks among the passive skills only.</summary>
    public bool IsNodeUnlocked(CharacterConfig character, SkillTreeNode node) =>
        Find(character)?.Branches.SelectMany(static branch => branch.Nodes).FirstOrDefault(known => known.Node == node)?.Unlocked == true;

    public void GetSaveData(SaveData saveData) => saveData.SkillTrees = new SkillTreeSaveData
    {
        SkillTreeStates = [.. _skillTreeStates.Select(known => new SkillTreeStateSaveData
        {
            ConfigId = known.Key.Id,
            RemainingSkillPoints = known.Value.SkillPointsSpent,
            BaseSkill = Write(known.Value.BaseSkill),
            Branches = known.Value.Branches.ConvertAll(Write),
            SuperchargeModifier = Write(known.Value.SuperchargeModifier),
        })],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        ResetState();
        if (saveData?.SkillTrees?.SkillTreeStates is { } saved)
        {
            foreach (var (character, state) in _skillTreeStates.ToArray())
            {
                if (saved.Find(entry => entry.ConfigId == character.Id) is { } entry) Restore(state, entry);
                _stateChanged.Publish(character);
            }
        }
        return Observable.Return(Unit.Default);
    }

    /// <summary>The dearest skill that can be learnt, and rather a new one than a better one.</summary>
    /// <param name="earned">
    /// Points that are still to come. What they alone make possible goes first then, and cheaper skills may open the way to it.
    /// </param>
    private SkillTreeBranchState? FindBestSkill(CharacterConfig character, int earned)
    {
        if (Find(character) is not { } tree) return null;
        int held = GetSkillPoints(character), spent = tree.SkillPointsSpent;
        return tree.All.Where(skill => Next(skill) is { } next && next.Cost <= held + earned
                && next.SpentSkillPointsRequired <= (earned > 0 ? spent + held + earned - next.Cost : spent))
            .OrderByDescending(skill => earned > 0 && (Next(skill)!.Cost > held || Next(skill)!.SpentSkillPointsRequired > spent))
            .ThenByDescending(static skill => Next(skill)!.Cost).ThenBy(static skill => skill.Current != null).FirstOrDefault();

        static SkillTreeNode? Next(SkillTreeBranchState skill) => skill.Nodes.Find(static node => !node.Unlocked)?.Node;
    }

    private static SkillTreeBranchSaveData Write(SkillTreeBranchState branch) =>
        new() { Nodes = branch.Nodes.ConvertAll(static node => node.Unlocked) };

    private static void Restore(SkillTreeState state, SkillTreeStateSaveData saved)
    {
        state.SkillPointsSpent = Math.Max(0, saved.RemainingSkillPoints);
        Restore(state.BaseSkill, saved.BaseSkill);
        Restore(state.SuperchargeModifier, saved.SuperchargeModifier);
        for (int i = 0; i < state.Branches.Count; i++) Restore(state.Branches[i], saved.Branches?.ElementAtOrDefault(i));
    }

    /// <summary>Levels that were added since the game was saved are not learnt yet.</summary>
    private static void Restore(SkillTreeBranchState branch, SkillTreeBranchSaveData? saved)
    {
        for (int i = 0; i < branch.Nodes.Count; i++) branch.Nodes[i].Unlocked = saved?.Nodes?.ElementAtOrDefault(i) == true;
    }

    private SkillTreeState? Find(CharacterConfig character) => _skillTreeStates.GetValueOrDefault(character);
}
