/*
 * Keeps one portrait button for each party member, in party order, so a portrait's index is also
 * the member's. A change of members rebuilds the row. A click sends the index to the test panel,
 * whose active character in turn decides which portrait is marked.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>The faces of everybody who can be tried: a click on one chooses them.</summary>
public sealed class AbilityTestPortraits : Behaviour
{
    [Authored(Required = true)] private AbilityTestUI _test = null!;
    [Authored(Required = true)] private Party _party = null!;

    /// <summary>Template of a portrait button; the face is an image below it.</summary>
    [Authored(Required = true)] private Button _template = null!;

    private readonly List<Button> _portraits = [];

    protected override void OnStarted()
    {
        // Subscribed before the marking below, which reads the members by portrait index and needs
        // the new portraits.
        Keep(_party.ObserveMembers().Subscribe(Show));
        Keep(_test.ObserveActiveCharacter().Subscribe(active =>
        {
            for (int i = 0; i < _portraits.Count; i++) _portraits[i].Image!.Chosen = _party.Members[i] == active;
        }));
    }

    private void Show(Character[] members)
    {
        foreach (var portrait in _portraits) portrait.Object.Destroy();
        _portraits.Clear();
        for (int i = 0; i < members.Length; i++)
        {
            // Each click handler needs its own copy, as the loop variable has moved on by the time
            // of a click.
            int index = i;
            var portrait = _template.Copy(Object);
            portrait.Object.Name = members[i].ID;
            portrait.Object.Children[0].Get<Image>()!.Sprite = members[i].Config.Icon;
            Keep(portrait.Clicked.Subscribe(_ => _test.SetCharacter(index)));
            _portraits.Add(portrait);
        }
    }
}
