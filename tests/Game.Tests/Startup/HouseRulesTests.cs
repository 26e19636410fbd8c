/*
 * Checks the layout of the game's source in two ways: by the text of its files, for namespaces and
 * usings, and by the compiled calls of its types, for orders given by screens and looks. Areas
 * joins the two: it leads from a namespace to the top folder of its files, so that a type found by
 * reflection can be placed as well. MayName, IsOrder and NamespaceOf hold the rules themselves,
 * and the tests list what breaks them.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Installers;
using Talvik.Time;

namespace Game.Tests.Startup;

/// <summary>The layout of src/Game, as the README describes it.</summary>
public class HouseRulesTests
{
    private static readonly string Root = Path.GetFullPath(Path.Combine(Play.Content, "..", "src", "Game"));

    /// <summary>Orders that screens and looks may give.</summary>
    private static readonly string[] Orders =
    [
        // The player has clicked there.
        "AutoCombatButton: SettingsService.SetAutoPlayActive", "TimeScaleButton: SettingsService.SetGameSpeed",
        "FirstWordsSign: BossEntranceService.Skip", "LastWordsSign: BossFallService.Skip",
        "HubInteractionOverlay: HubInteraction.StartInteraction", "RaycastSelector: HubInteraction.StartInteraction",
        "HubScreenViewModel: WorldSelectionService.ReturnToLastWorld", "SkipAnimaticButton: AnimaticService.CompleteAnimatic",
        "StaticHubScreenViewModel: SceneLoaderService.ChangeGameEnvironmentScene",
        // Only the screen knows: where loot has to fly, when the photo hides the room, which tabs there are, what somebody had time to say,
        // which skill there was room to name, how long the bell rings, and when a newcomer has been looked at.
        "CurrentLootButton: ChestService.set_LootTargetPosition", "CombatCharacterPanelLayout: ChestService.set_FindHelpedOnScreen",
        "DungeonResultAnimationViewModel: EncounterService.ToggleActiveEncounterScene",
        "FrontendTabViewModel: FrontendNavigationService.RegisterTab", "FrontendTabViewModel: FrontendNavigationService.UnregisterTab",
        "BarkHUD: BarkService.BarkUsed", "BarkHUD: BarkService.ClearActiveBarks",
        "CharacterCard: ValueTrackerService.UpdateValue",
        "WorldLevelUpSequence: DungeonService.SetTellingLevelUp", "CharacterUnlockScreenViewModel: DialogueService.SetDialogue",
        // Nobody can act, or everything is slow, for as long as something lies over the picture.
        "InputBlocker: IPlayerService.EnablePlayerControls",
        "SlowMotionSign: MultipleSourceFactor.AddFactor", "SlowMotionSign: MultipleSourceFactor.RemoveFactor",
    ];

    /// <summary>Looks that lie among the rules.</summary>
    private static readonly Type[] Looks = [typeof(AbilityVisualEffect), typeof(BaseAnimationsHandler), typeof(TimerLabel)];

    /// <summary>
    /// Static fields are set from top to bottom: Source.Read needs Root, and Areas needs this
    /// array, so the three have to keep their order.
    /// </summary>
    private static readonly Source[] Sources = [.. Directory.GetFiles(Root, "*.cs", SearchOption.AllDirectories).Select(Source.Read)];

    /// <summary>
    /// The first file of a namespace decides its area. That is enough because a namespace spread
    /// over several areas fails a test of its own.
    /// </summary>
    private static readonly Dictionary<string, string> Areas = Sources.DistinctBy(static file => file.Namespace)
        .ToDictionary(static file => file.Namespace, static file => file.Area);

    [Fact]
    public void A_namespace_is_one_feature_and_one_folder()
    {
        var named = Sources.Where(static file => file.Namespace.StartsWith("Talvik", StringComparison.Ordinal)).ToArray();
        Assert.Empty(named.Where(static file => file.Namespace != NamespaceOf(file.Folders)).Select(static file => file.Path));
        // The check above can't see this: Combat/Stats and Economy/Stats would both rightly be
        // called Talvik.Stats, yet they are two features under one name.
        Assert.Empty(named.GroupBy(static file => file.Namespace)
            .Where(static files => files.DistinctBy(static file => file.Area).Count() > 1).Select(static files => files.Key));
    }

    [Fact]
    public void No_area_names_one_above_it()
    {
        // Usings of namespaces that have no file under Root, such as the engine's, aren't found in
        // Areas and don't count.
        AssertNone(
            from file in Sources
            from used in file.Uses
            where Areas.TryGetValue(used, out string? area) && !MayName(file.Area, area)
            select $"{file.Path} names {used}");
    }

    /// <summary>Lessons aside. An order is a call that answers nothing, or only whether it was carried out.</summary>
    [Fact]
    public void Screens_and_looks_show_what_happens_and_decide_nothing()
    {
        // Written as "caller: owner.method", the form of the list above. OfType leaves out
        // constructors, which aren't MethodInfo.
        string[] orders =
        [
            .. from type in typeof(ProjectInstaller).Assembly.GetTypes()
               where !type.IsNested && AreaOf(type) is "Screens" or "Presentation" && type.Namespace != "Talvik.Screens.Guidance"
               from call in CompiledCalls.Of(type).OfType<MethodInfo>()
               where IsOrder(call)
               select $"{type.Name}: {call.DeclaringType!.Name}.{call.Name}",
        ];
        // Compared both ways: a new order must be added to the list, and one that is no longer
        // given must leave it. Except works on sets, so it doesn't matter how often a class gives
        // the same order.
        AssertNone(orders.Except(Orders));
        AssertNone(Orders.Except(orders).Select(static order => $"no longer given: {order}"));
    }

    /// <summary>Tells all of them in full.</summary>
    private static void AssertNone(IEnumerable<string> breaches)
    {
        string[] all = [.. breaches];
        Assert.True(all.Length == 0, string.Join('\n', all));
    }

    /// <summary>
    /// A property setter returns void and so counts as an order, as set_LootTargetPosition does. A
    /// Task&lt;T&gt; isn't equal to Task, so a call that brings back a value is none.
    /// </summary>
    private static bool IsOrder(MethodInfo call) => OwnsState(call.DeclaringType!)
        && (call.ReturnType == typeof(void) || call.ReturnType == typeof(bool) || call.ReturnType == typeof(Task))
        && !Regex.IsMatch(call.Name, "^(get_|Is|Has|Can|Show|Hide)"); // opening a screen decides nothing either

    /// <summary>
    /// Null for a type whose namespace has no file under Root; null matches none of the area
    /// patterns.
    /// </summary>
    private static string? AreaOf(Type type) => Areas.GetValueOrDefault(type.Namespace ?? "");

    /// <summary>
    /// Apart from MultipleSourceFactor, a type needs both the kind and the place: it is named as a
    /// service or is a Behaviour, and it lies in an area with rules. Interfaces count by their name
    /// too, such as IPlayerService.
    /// </summary>
    private static bool OwnsState(Type type) => type == typeof(MultipleSourceFactor)
        || ((type.Name.EndsWith("Service", StringComparison.Ordinal) || type.IsAssignableTo(typeof(Behaviour)))
            && AreaOf(type) is "Story" or "Economy" or "Dungeon" or "Combat" or "Abilities" or "Characters" or "App"
            && !Looks.Contains(type));

    /// <summary>
    /// An area may always name itself, which is asked first. The last case covers the areas with
    /// rules and Presentation: Screens may name Combat, but Combat may not name Screens.
    /// </summary>
    private static bool MayName(string area, string used) => area == used || area switch
    {
        "Startup" => true,
        "DebugTools" => used != "Startup",
        "Screens" => used is not ("Startup" or "DebugTools"),
        "Platform" or "UI" => used is "Common" or "Platform" or "UI",
        "Common" => false,
        _ => used is not ("Screens" or "DebugTools" or "Startup"),
    };

    /// <summary>
    /// The first pattern that fits wins. Abilities/Effects gives Talvik.Abilities, Screens/Hub
    /// gives Talvik.Screens.Hub, and Combat/Fight gives Talvik.Fight. A file with no feature folder
    /// gets a text that is no namespace, so it is reported.
    /// </summary>
    private static string NamespaceOf(string[] folders) => folders switch
    {
        [("Abilities" or "UI") and var area, ..] => $"Talvik.{area}",
        [("Screens" or "Presentation" or "DebugTools" or "Common") and var area, var feature, ..] => $"Talvik.{area}.{feature}",
        [_, var feature, ..] => $"Talvik.{feature}",
        _ => "a feature's folder",
    };

    private sealed record Source(string Path, string Namespace, string[] Uses)
    {
        public string[] Folders => Path.Split('/')[..^1];
        /// <summary>
        /// The file must lie at least one folder below Root; without a folder there is no first one
        /// and this throws.
        /// </summary>
        public string Area => Folders[0];

        /// <summary>
        /// Separators become '/' on every system, because Folders splits on that. Only usings at
        /// the start of a line that name a Talvik namespace directly are read.
        /// </summary>
        public static Source Read(string file)
        {
            string text = File.ReadAllText(file);
            return new Source(System.IO.Path.GetRelativePath(Root, file).Replace('\\', '/'),
                Regex.Match(text, @"^namespace ([\w.]+)", RegexOptions.Multiline).Groups[1].Value,
                [.. Regex.Matches(text, @"^using (Talvik[\w.]+);", RegexOptions.Multiline).Select(static match => match.Groups[1].Value)]);
        }
    }
}
