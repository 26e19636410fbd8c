/*
 * Turns small JSON files into a library of typed assets and checks both the objects that come out
 * and the messages that wrong files give. A test writes its files with chained With calls, then
 * either calls Load and looks at the objects, or calls Problems and compares the text it returns.
 * Load and Problems both work on what the folder holds at that moment, so several tests write more
 * files after a first load and ask again. Names in the files, such as "elements/fire", are the
 * paths without ".json", and references between assets use the same names.
 */
using Engine.Content;
using Engine.Values;

namespace Engine.Tests.Content;

public sealed class ContentLibraryTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so a test starts with a ContentFolder
    /// of its own and Dispose ends it afterwards.
    /// </summary>
    private readonly ContentFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Assets_refer_to_each_other_in_circles_and_exist_once()
    {
        // Fire and ice name each other, so neither can be filled in completely before the other
        // exists. The comment behind ice and the trailing commas in flame are there on purpose:
        // reading must put up with both.
        var library = _folder
            .With("elements/fire", """{ "Element": { "colour": "#FF8000", "against": { "elements/ice": 1.5 } } }""")
            .With("elements/ice", """{ "Element": { "against": { "elements/fire": 0.5 } } } // melts""")
            .With("spells/flame", """
                { "Spell": {
                    "pause": 2,
                    "cost": { "mana": 3, "element": "elements/fire" },
                    "steps": [ { "Strike": { "damage": 4 } }, { "Summon": { "calls": "spells/flame", "delay": 1, } } ],
                } }
                """)
            .Load();

        var (fire, ice, flame) = (library.Get<Element>("elements/fire"), library.Get<Element>("elements/ice"),
            library.Get<Spell>("spells/flame"));
        // The key was read from the text "elements/ice". The lookup succeeds only if that key
        // equals the object that Get returns for the same name.
        Assert.Equal(1.5f, fire.Against[ice]);
        Assert.Equal(0.5f, ice.Against[fire]);
        Assert.Same(fire, flame.Cost!.Element);
        Assert.Equal(4, Assert.IsType<Strike>(flame.Steps[0]).Damage);
        // The spell summons itself, so the reference has to lead back to the very object that
        // holds the step, not to a second copy.
        Assert.Same(flame, Assert.IsType<Summon>(flame.Steps[1]).Calls);
        // Sequences are compared in order. Fire comes first both by name and by time of writing,
        // so this line alone does not tell which of the two decides.
        Assert.Equal([fire, ice], library.All<Element>());
    }

    [Fact]
    public void All_mistakes_are_told_at_once_with_their_lines()
    {
        _folder
            .With("spells/bolt", """
                { "Spell": {
                    "puase": 2,
                    "cost": { "mana": "much" },
                    "steps": [
                        { "Strike": { "damage": 4 } },
                        { "Summon": { "calls": "spells/blot" } },
                        { "Strkie": { } },
                        { "Strike": { } } ] } }
                """)
            .With("spells/broken", """
                { "Spell": {
                    "pause": 2 "cost": {}
                """)
            .With("spells/far", """{ "Spell": { "pause": 100, "pause": 61, "steps": { } } }""")
            .With("spells/what", """{ "Spel": { } }""")
            .With("spells/fine", """{ "Spell": { "steps": [ { "Summon": { "calls": "spells/broken" } } ] } }""");

        // The whole text is compared, so a message too many fails as well. That matters for
        // spells/fine, which calls the unreadable spells/broken and yet has no message: a broken
        // file still counts as existing. In spells/far both values of the repeated 'pause' are
        // checked against the range, and the repetition is a third message.
        Assert.Equal("""
            spells/bolt.json:2: there is no field 'puase' in Spell; did you mean 'pause'?
            spells/bolt.json:3: 'mana' needs a whole number, not the text "much"
            spells/bolt.json:6: 'calls' needs a Spell; there is no 'spells/blot'; did you mean 'spells/bolt'?
            spells/bolt.json:7: there is no SpellStep of the kind 'Strkie'; did you mean 'Strike'?
            spells/bolt.json:8: Strike needs the field 'damage'
            spells/broken.json:2: this is no valid JSON: '"' is invalid after a value. Expected either ',', '}', or ']'.
            spells/far.json:1: 'pause' in Spell goes from 0 to 60, not to 100
            spells/far.json:1: 'pause' in Spell goes from 0 to 60, not to 61
            spells/far.json:1: 'pause' is written twice, first in line 1
            spells/far.json:1: 'steps' needs a list, not a group of fields
            spells/what.json:1: there is no Asset of the kind 'Spel'; did you mean 'Spell'?
            """, _folder.Problems());
    }

    [Fact]
    public void Every_value_has_a_short_form()
    {
        var values = _folder.With("values", """
            { "Values": {
                "text": "\"Hm\"", "day": "Monday", "sides": ["Left", "Right"], "place": [1, 2.5], "glow": [3, 2, 1],
                "long": "1:30:00", "short": 2.5, "date": "2030-01-02", "curve": [[0, 0], [1, 2], [2, 0]],
                "gradient": [[0, "#000000"], [0.5, "#FF0000"]], "maybe": null, "table": { "a": [1, 2] }, "chance": "25%" } }
            """).Load().Get<Values>("values");

        Assert.Equal("\"Hm\"", values.Text);
        Assert.Equal(DayOfWeek.Monday, values.Day);
        Assert.Equal(Sides.Left | Sides.Right, values.Sides);
        Assert.Equal(new Vector2(1, 2.5f), values.Place);
        Assert.Equal(new Colour(3, 2, 1), values.Glow);
        // Text with colons is read as hours, minutes and seconds, so "1:30:00" is 90 minutes,
        // while a bare number such as 2.5 counts seconds.
        Assert.Equal(TimeSpan.FromMinutes(90), values.Long);
        Assert.Equal(TimeSpan.FromSeconds(2.5), values.Short);
        Assert.Equal(new DateTime(2030, 1, 2), values.Date);
        // Beyond its first and last points the curve keeps their values: -1 gives the 0 written at
        // 0, and 3 gives the 0 written at 2.
        Assert.Equal((0, 2, 0), (values.Curve.At(-1), values.Curve.At(1), values.Curve.At(3)));
        // 0.25 is halfway between black at 0 and red at 0.5, so half of the red is expected.
        Assert.Equal(new Colour(0.5f, 0, 0), values.Gradient.At(0.25f));
        // The field starts at 3, so null here proves that a written null replaces the default
        // instead of being passed over.
        Assert.Null(values.Maybe);
        Assert.Equal([1, 2], values.Table["a"]);
        Assert.Equal(0.25f, values.Chance.Part);
    }

    [Fact]
    public void An_asset_builds_on_another_and_changes_parts_of_it()
    {
        // Shows three ways to change what "from" brings in. The group "cost" is merged, so the
        // mana of a survives beside the new element. A dotted path reaches one field of one item,
        // and "steps.2" names the place just after the two items of a, which appends. A plain
        // "steps" replaces the list, here with an empty one.
        var library = _folder
            .With("a", """{ "Spell": { "pause": 2, "cost": { "mana": 3 }, "steps": [ { "Strike": { "damage": 4, "delay": 1 } }, { "Summon": { } } ] } }""")
            .With("b", """{ "from": "a", "cost": { "element": "fire" }, "steps.0.Strike.damage": 5, "steps.2": { "Summon": { "calls": "a" } } }""")
            .With("c", """{ "from": "b", "steps": [] }""")
            .With("fire", """{ "Element": { } }""")
            .Load();

        var (a, b, c) = (library.Get<Spell>("a"), library.Get<Spell>("b"), library.Get<Spell>("c"));
        Assert.Equal((2, 3), (b.Pause, b.Cost!.Mana));
        Assert.NotNull(b.Cost.Element);
        // The change in b must not reach back into a, which would happen if both held the same
        // SpellCost.
        Assert.Null(a.Cost!.Element);
        var strike = Assert.IsType<Strike>(b.Steps[0]);
        Assert.Equal((5, 1), (strike.Damage, strike.Delay));
        Assert.Equal((2, 3, 0), (a.Steps.Count, b.Steps.Count, c.Steps.Count));
        Assert.Equal(3, c.Cost!.Mana);
    }

    [Fact]
    public void Paths_that_lead_nowhere_are_mistakes()
    {
        // Index 3 is refused for a list of one, whereas the test above appends with index 2 to a
        // list of two. In f the path leaves out the kind Strike and still finds 'damage', and its
        // two messages do not follow the order of writing. The circle of c and d is told once from
        // each side.
        _folder
            .With("a", """{ "Spell": { "steps": [ { "Strike": { "damage": 4 } } ] } }""")
            .With("b", """
                { "from": "a",
                  "steps.3.Strike.damage": 5,
                  "steps.0.Summon.calls": "a" }
                """)
            .With("c", """{ "from": "d" }""")
            .With("d", """{ "from": "c" }""")
            .With("e", """{ "from": "aa" }""")
            .With("f", """{ "from": "a", "puase": 2, "steps.0.damage": "much" }""");

        Assert.Equal("""
            b.json:2: there is no item '3' to change: the list has 1, counted from 0
            b.json:3: here stands a Strike, not a Summon
            c.json:1: this builds on itself, by way of 'd'
            d.json:1: this builds on itself, by way of 'c'
            e.json:1: there is no 'aa' to build on; did you mean 'a'?
            f.json:1: 'damage' needs a number, not the text "much"
            f.json:1: there is no field 'puase' in Spell; did you mean 'pause'?
            """, _folder.Problems());
    }

    [Fact]
    public void An_asset_inside_another_has_a_name_too()
    {
        // An asset written in place of a reference is named by its file, a '#' and the path of the
        // field that holds it. The path leaves out the kind, here Summon. Such a name serves for
        // references, for "from" and for Get.
        _folder
            .With("a", """{ "Spell": { "steps": [ { "Summon": { "calls": { "Spell": { "pause": 7 } } } } ] } }""")
            .With("b", """{ "Spell": { "steps": [ { "Summon": { "calls": "a#steps.0.calls" } } ] } }""")
            .With("c", """{ "from": "a#steps.0.calls", "cost": { "mana": 1 } }""");
        var library = _folder.Load();

        var inner = library.Get<Spell>("a#steps.0.calls");
        Assert.Same(inner, Assert.IsType<Summon>(library.Get<Spell>("a").Steps[0]).Calls);
        Assert.Same(inner, Assert.IsType<Summon>(library.Get<Spell>("b").Steps[0]).Calls);
        Assert.Equal((7, 7), (inner.Pause, library.Get<Spell>("c").Pause));

        // Writing b again replaces its text. Asset a has a single step, numbered 0, so steps.1
        // leads nowhere.
        _folder.With("b", """{ "Spell": { "steps": [ { "Summon": { "calls": "a#steps.1.calls" } } ] } }""");
        Assert.Equal("b.json:1: 'calls' needs a Spell; there is none at 'a#steps.1.calls'", _folder.Problems());
    }

    [Fact]
    public void A_list_can_take_in_a_whole_folder()
    {
        // The star stands for the spells of that folder: the Element "heat" is passed over because
        // the list holds spells. They come sorted by name although b is written before a, and
        // "spells/last" follows because its entry does.
        var book = _folder
            .With("spells/fire/b", """{ "Spell": { } }""").With("spells/fire/a", """{ "Spell": { } }""").With("spells/fire/heat", """{ "Element": { } }""")
            .With("spells/last", """{ "Spell": { } }""")
            .With("book", """{ "SpellBook": { "spells": [ "spells/fire/*", "spells/last" ] } }""")
            .Load().Get<SpellBook>("book");

        Assert.Equal(["spells/fire/a", "spells/fire/b", "spells/last"], book.Spells.Select(spell => spell.AssetName));
    }

    [Fact]
    public void An_id_that_nobody_wrote_stays_the_same_as_long_as_the_name()
    {
        string mine = Guid.NewGuid().ToString();
        var library = _folder.With("a", """{ "Spell": { } }""").With("b", $$"""{ "Spell": { "id": "{{mine}}" } }""").Load();

        // With no id in the file, the id is derived from the asset's name alone, so renaming the
        // asset would change it.
        Assert.Equal(StableId.FromName("a"), library.Get<Spell>("a").Id);
        Assert.Equal(mine, library.Get<Spell>("b").Id.ToString());

        _folder.With("c", """{ "from": "b" }""");
        // An id is not handed down by "from". If c took over the id of b, two spells would share
        // one.
        Assert.Equal(StableId.FromName("c"), _folder.Load().Get<Spell>("c").Id);

        _folder.With("d", $$"""{ "Spell": { "id": "{{mine}}" } }""");
        Assert.EndsWith("has the same id", _folder.Problems());
    }

    [Fact]
    public void A_format_of_its_own_joins_in_the_same_list_of_mistakes()
    {
        // The file is words/fire.txt, but the spell refers to it as "words/fire", without the
        // extension. Neither call of Problems nor Load may complain about notes.md, which fits no
        // format.
        _folder.With("words/fire.txt", "colour #FF0000").With("words/ice.txt", "colour\ncold").With("spell", """{ "Spell": { "cost": { "element": "words/fire" } } }""").With("notes.md", "left alone");

        Assert.Equal("words/ice.txt:2: cold is no colour", _folder.Problems(Words()));

        // Emptying the file takes away the word "cold" and with it the one mistake, so that the
        // Load that follows can succeed.
        _folder.With("words/ice.txt", "");
        var library = _folder.Load(Words());
        Assert.Same(library.Get<Element>("words/fire"), library.Get<Spell>("spell").Cost!.Element);
    }

    /// <summary>
    /// Runs the callback for a file of the folder "words". The element is added even when a mistake
    /// is reported, and the colour in the text is not read: the tests need only the name and the
    /// message.
    /// </summary>
    private static FolderFormat Words() => new("words", file =>
    {
        if (file.Text.Contains("cold")) file.Report(2, "cold is no colour");
        file.Add(file.Name, new Element());
    });
}
