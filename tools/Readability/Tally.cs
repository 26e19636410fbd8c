namespace Readability;

/// <summary>What all measured frames add up to.</summary>
internal sealed class Tally
{
    /// <summary>For each frame: the share of the middle of the picture that effects have made nearly white.</summary>
    public readonly List<double> Bleached = [];

    /// <summary>For each fighter, bar or number of each frame: whether it has the fault.</summary>
    public readonly List<bool> Veiled = [], HiddenByOthers = [], HiddenByAnything = [], BarsTouching = [],
        FacesUnderBars = [], FacesUnderNumbers = [], BarsCovered = [], BarsAstray = [], NumbersCovered = [], NumbersOnNumbers = [], Backs = [],
        BodiesCovered = [], RingsCovered = [], InHeaps = [], ClocksTouching = [];

    /// <summary>For each frame: whether the fight has slid away from the middle of the floor.</summary>
    public readonly List<bool> Sliding = [];

    /// <summary>For each fighter of each look: how much of them others stand before.</summary>
    public readonly List<double> Behind = [];

    /// <summary>
    /// Whether that is so much that one has to search for them; the same for foes who wind up or stand open, for summons in their first
    /// seconds, and for heroes who are nearly down.
    /// </summary>
    public readonly List<bool> Hidden = [], AskingHidden = [], SummonsHidden = [], HelplessHidden = [];

    /// <summary>The same, in a boss's fight too: whether no floor is seen between them and somebody else.</summary>
    public readonly List<bool> Touching = [];

    /// <summary>
    /// For each look: whether two bodies look like one. For each look at a great blow: whether one of the two is its maker or stands in its ring.
    /// </summary>
    public readonly List<bool> TwoInOne = [], TwoInOneInDanger = [];

    /// <summary>For each look: whether one hides a third or more of another's upper half, and whether three run into each other.</summary>
    public readonly List<bool> FacesBehind = [], ThreeInOne = [];

    /// <summary>For each look at the rings of several foes: whether they lie on each other.</summary>
    public readonly List<bool> RingsOnRings = [];

    /// <summary>
    /// For each look: whether others hide most of a hero. For each look with a hero who is nearly down or stands in the ring of a great blow: whether
    /// others hide more than a quarter of such a hero, or a sign covers the face.
    /// </summary>
    public readonly List<bool> HeroesHidden = [], EndangeredHidden = [], EndangeredUnderSigns = [];

    /// <summary>For each look: whether the picture has moved since the last one.</summary>
    public readonly List<bool> CameraMoves = [];

    /// <summary>For each fighter of each look: whether they have made a step since the last one, or turned to another side.</summary>
    public readonly List<bool> Walking = [], Turning = [];

    /// <summary>For each look at a boss's fight.</summary>
    public readonly List<bool> BossBacks = [], BossFacesCovered = [], Lopsided = [], SomebodyBehind = [], HeroesAtOneWithBoss = [],
        InProps = [], Aside = [], AboveOrBelow = [];

    /// <summary>For each look at a fight: whether two take the same room.</summary>
    public readonly List<bool> InEachOther = [];

    /// <summary>For each boss who fell: whether somebody stands before it then.</summary>
    public readonly List<bool> FallsHidden = [];

    /// <summary>
    /// For each look at several great blows at once: whether more than one sign speaks. For each of their makers: whether the face is covered.
    /// </summary>
    public readonly List<bool> SeveralWords = [], MakersCovered = [];

    /// <summary>For each look at a fight in which a foe asks for something, or calls a hero: whether another kind of foe does so too.</summary>
    public readonly List<bool> DifferentAtOnce = [];

    /// <summary>For each look at a word of praise or regret: whether it covers a face.</summary>
    public readonly List<bool> WordsOnFaces = [];

    /// <summary>For each look at a fight by hand: how many texts there are to read, and of how many words and numbers.</summary>
    public readonly List<double> Texts = [], Words = [];

    /// <summary>For each sign of each look at it: whether it stands over somebody else.</summary>
    public readonly List<bool> SignsAstray = [];

    /// <summary>The same: whether it stands away from the body that it belongs to.</summary>
    public readonly List<bool> SignsAway = [];

    /// <summary>Signs over foes: those that cover the head of a hero, and those that lie under a button.</summary>
    public readonly List<bool> SignsOnHeroes = [], SignsUnderButtons = [];

    /// <summary>For each hero of each look at it: whether another is less than a step away in the picture.</summary>
    public readonly List<bool> HeroesCrowded = [];

    /// <summary>The same: how high the heroes are on average, as a share of the picture.</summary>
    public readonly List<double> HeroHeights = [];

    /// <summary>For each look at an ordinary fight: whether four fighters or more stand at one spot.</summary>
    public readonly List<bool> Heaps = [];

    /// <summary>For each foe who winds up a great blow, at each look: whether there is hardly any floor between it and somebody else.</summary>
    public readonly List<bool> MakersCrowded = [];

    /// <returns>False if a limit is passed.</returns>
    public bool Report(string title)
    {
        if (Backs.Count == 0) return true;
        Console.WriteLine($"{title}: {Backs.Count} fighters, {NumbersCovered.Count} numbers");
        return (Bleached.Count == 0 || ReportPixels())
            & Row("bars touching another", BarsTouching, 2)
            & Row("clocks of great blows touching another", ClocksTouching, 2)
            & Row("faces under a bar or clock", FacesUnderBars, 3)
            & Row("faces under a number", FacesUnderNumbers, 3)
            & Row("bars covered or missing", BarsCovered, 2)
            & Row("bars nearer to another head", BarsAstray, 2)
            & Row("numbers under the interface, or cut off", NumbersCovered, 0)
            & Row("numbers on numbers", NumbersOnNumbers, 2)
            & Row("fighters who show their back", Backs, 8)
            & Row("fighters who run into one before them", InHeaps, 3)
            & Row("fights that slid off the floor's middle", Sliding, 15)
            & ReportFreePart();
    }

    /// <summary>The same for a boss's fight, by the time in which something is wrong.</summary>
    public bool ReportBoss(string title)
    {
        Console.WriteLine($"{title}: {BossBacks.Count} looks");
        return Row("boss shows its back", BossBacks, 3)
            & Row("covered face of a boss who winds up", BossFacesCovered, 8)
            & Row("more than a quarter hidden as it falls", FallsHidden, 10)
            & Row("a hero or helper more than half hidden", SomebodyBehind, 3)
            & Row("a hero and the boss are one heap", HeroesAtOneWithBoss, 3)
            & Row("heroes less than a step behind each other", HeroesCrowded, 2)
            & Row("no floor between a fighter and another", Touching, 20)
            & Row("moments with one body in another", InEachOther, 3)
            & Row("boss stands in a prop", InProps, 3)
            & Row("fighters beside the picture's middle", Aside, 5)
            & Row("most of them on one side of it", Lopsided, 5)
            & Row("fighters above or below its middle", AboveOrBelow, 5)
            & ReportSight()
            & ReportFreePart()
            & AreLargeEnough(least: 13.3);
    }

    public bool ReportHeaps(string title)
    {
        Console.WriteLine($"{title}: {Behind.Count} fighters, {AskingHidden.Count} who wind up or stand open, {SummonsHidden.Count} new summons");
        return Row("behind others, mean", Behind.DefaultIfEmpty().Average(), 1.5)
            & Row("more than a quarter behind others", Hidden, 2)
            & Row("the same of those who wind up or stand open", AskingHidden, 2)
            & Row("the same of heroes who are nearly down", HelplessHidden, 2)
            & Row("the same of summons that have just come", SummonsHidden, 2)
            & Row("moments with two bodies in one", TwoInOne, 10)
            & Row("the same around a great blow", TwoInOneInDanger, 5)
            & Row("moments with a face behind another body", FacesBehind, 0.5)
            & Row("moments with a heap of three bodies", ThreeInOne, 1)
            & Row("moments with four or more at one spot", Heaps, 30)
            & Row("foes who wind up in a crowd", MakersCrowded, 20)
            & Row("rings of two foes on each other", RingsOnRings, 50)
            & ReportSight()
            & Row("no floor between a fighter and another", Touching, 20)
            & Row("moments with one body in another", InEachOther, 3)
            & AreLargeEnough(least: 12);
    }

    public bool ReportThreats(string title)
    {
        Console.WriteLine($"{title}: {SeveralWords.Count} looks at several great blows, {WordsOnFaces.Count} at praise");
        return Row("different foes ask at once", DifferentAtOnce, 0) & Row("more than one sign speaks", SeveralWords, 10)
            & Row("covered face of one who winds up", MakersCovered, 10)
            & Row("praise that covers a face", WordsOnFaces, 10);
    }

    public bool ReportWords(string title)
    {
        Console.WriteLine($"{title}: {Texts.Count} looks, {Texts.Average():f2} texts and {Words.Average():f2} words at once");
        Console.WriteLine($"  in the busiest tenth {BusiestTenth(Texts):f2} texts and {BusiestTenth(Words):f2} words");
        return Row("signs over somebody else", SignsAstray, 8) & Row("signs away from their own body", SignsAway, 8)
            & Row("signs of foes on a hero's head", SignsOnHeroes, 8) & Row("signs under a button", SignsUnderButtons, 0);

        static double BusiestTenth(List<double> counts) => counts.OrderDescending().Take(Math.Max(1, counts.Count / 10)).Average();
    }

    private bool ReportSight() =>
        Row("a hero more than half hidden", HeroesHidden, 3)
        & Row("one in danger more than a quarter hidden", EndangeredHidden, 2)
        & Row("one in danger with a sign on the face", EndangeredUnderSigns, 2)
        & Row("moments in which the camera moves unasked", CameraMoves, 25)
        & Row("fighters who walk", Walking, 25)
        & Row("fighters who turn", Turning, 10);

    private bool ReportFreePart() =>
        Row("fighters under the interface, or cut off", BodiesCovered, 2)
        & Row("announced blows under it, or cut off", RingsCovered, 5);

    /// <param name="least">A tall foe, a wide ring and a crowd take room.</param>
    private bool AreLargeEnough(double least)
    {
        double height = 100 * HeroHeights.Average();
        Console.WriteLine($"  {(height >= least ? ' ' : '!')} {"height of a hero in the picture",-42} {height,5:f2} %, at least {least}");
        return height >= least;
    }

    private bool ReportPixels() =>
        Row("bleached by effects, mean", Bleached.Average(), 0.1)
        & Row("the same, worst frame", Bleached.Max(), 0.5)
        & Row("fighters veiled by effects", Veiled, 1.5)
        & Row("more than half hidden by other fighters", HiddenByOthers, 4)
        & Row("the same by anything", HiddenByAnything, 9);

    /// <summary>Few looks may pass a limit by chance: the fewer there are, the further.</summary>
    private static bool Row(string name, List<bool> faults, double mostPercent)
    {
        double looks = Math.Max(1, faults.Count), chance = 2 * Math.Sqrt(mostPercent * (100 - mostPercent) / looks);
        return Row(name, faults.Count(static fault => fault) / looks, mostPercent, chance);
    }

    private static bool Row(string name, double share, double mostPercent, double chance = 0)
    {
        bool holds = 100 * share <= mostPercent + chance;
        Console.WriteLine($"  {(holds ? ' ' : '!')} {name,-42} {100 * share,5:f2} %, at most {mostPercent}");
        return holds;
    }
}
