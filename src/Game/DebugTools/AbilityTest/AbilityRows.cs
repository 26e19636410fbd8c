using Engine.Objects;
using Talvik.Abilities;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>A list of abilities on the screen. Rows that a shorter list leaves over wait for a longer one.</summary>
internal sealed class AbilityRows(AbilityListEntryViewModel template, SceneObject layout, Action<Ability> choose)
{
    private readonly List<AbilityListEntryViewModel> _spawnedEntries = [];

    public void Show(IReadOnlyList<Ability> abilities, Ability? chosen)
    {
        while (_spawnedEntries.Count < abilities.Count) _spawnedEntries.Add(template.Copy(layout));
        for (int i = 0; i < _spawnedEntries.Count; i++)
        {
            _spawnedEntries[i].Object.Active = i < abilities.Count;
            if (i >= abilities.Count) continue;
            var ability = abilities[i];
            _spawnedEntries[i].Object.Name = ability.Name;
            _spawnedEntries[i].Model = new AbilityListEntryModel(ability) { Selected = ability == chosen, OnClicked = () => choose(ability) };
        }
    }
}
