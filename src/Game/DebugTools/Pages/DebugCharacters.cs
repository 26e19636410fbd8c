/*
 * Lets the user pick a character, then unlock it or change its level, rank and tokens. The pick
 * lives in _currentCharacter, which the commands read when pressed. A stream built from it follows
 * the picked character's state and refreshes the status label and the buttons, so the rows follow
 * changes made elsewhere too.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Roster;

namespace Talvik.DebugTools.Pages;

public sealed class DebugCharacters() : DebugPage("Characters")
{
    [Inject] private CharacterService _characterService = null!;

    /// <summary>
    /// Null when there are no characters; the commands then do nothing.
    /// </summary>
    private readonly CurrentValue<CharacterConfig?> _currentCharacter = new(null);
    private int _characterTokenChange;

    public void UnlockAllCharacters() => _characterService.AllCharacters.ForEach(_characterService.FreeUnlockCharacter);
    public void UnlockCharacter() => WithCharacter(_characterService.FreeUnlockCharacter);
    public void ModifyCharacterLevel(int delta) => WithCharacter(hero => _characterService.DebugModifyCharacterLevel(hero, delta));
    public void ModifyCharacterRank(int delta) => WithCharacter(hero => _characterService.DebugModifyCharacterRank(hero, delta));
    public void ModifyCharacterTokens(int delta) => WithCharacter(hero => _characterService.DebugModifyCharacterTokens(hero, delta));

    protected override void AddRows()
    {
        var characters = _characterService.AllCharacters;
        // Matches the dropdown, which starts on its first entry.
        _currentCharacter.Value = characters.FirstOrDefault();
        AddButton("Unlock all characters", UnlockAllCharacters);
        AddDropdown("Character", characters, hero => hero.Name, hero => _currentCharacter.Value = hero);
        int status = AddLabel();
        int unlock = AddButton("Unlock", UnlockCharacter);
        int levelUp = AddButton("Increase level", () => ModifyCharacterLevel(1));
        int levelDown = AddButton("Decrease level", () => ModifyCharacterLevel(-1));
        int rankUp = AddButton("Increase rank", () => ModifyCharacterRank(1));
        int rankDown = AddButton("Decrease rank", () => ModifyCharacterRank(-1));
        // Moving the slider only stores the amount; the button below applies it. The cast drops
        // any fraction.
        AddSlider("Token change", -50, 0, 50, change => _characterTokenChange = (int)change);
        AddButton("Modify character tokens", () => ModifyCharacterTokens(_characterTokenChange));

        // Without a character a default state is sent, so the label can still say so.
        var states = _currentCharacter.Select(hero =>
            hero == null ? Observable.Return(CharacterState.Default) : _characterService.ObserveState(hero));
        // Switch drops the previous character's stream on a new pick, so its later changes can't
        // overwrite the rows.
        Follow(states.Switch(), state =>
        {
            var hero = _currentCharacter.Value;
            // Rank and level count from zero but are shown from one: rank 0 and level 4 read "Rank
            // 1 Level 5".
            string growth = state.Unlocked ? $"Rank {state.Rank + 1} Level {state.Level + 1}" : "Locked";
            Menu.ConfigureLabel(status, hero == null ? "No character" : $"{growth}, Tokens {state.Tokens}");
            Menu.ConfigureButton(unlock, hero != null && !state.Unlocked);
            // If a config is missing the maximum is null, the comparison is false and the button
            // stays disabled.
            Menu.ConfigureButton(levelUp, state.Unlocked && state.Level < hero?.StatsConfig?.LevelConfig?.GetMaxLevel());
            Menu.ConfigureButton(levelDown, state is { Unlocked: true, Level: > 0 });
            Menu.ConfigureButton(rankUp, state.Unlocked && state.Rank < hero?.StatsConfig?.RankConfig?.GetMaxRank());
            Menu.ConfigureButton(rankDown, state is { Unlocked: true, Rank: > 0 });
        });
    }

    /// <summary>
    /// Runs a command on the character picked at the time of the press, or skips it if there is
    /// none.
    /// </summary>
    private void WithCharacter(Action<CharacterConfig> command)
    {
        if (_currentCharacter.Value is { } hero) command(hero);
    }
}
