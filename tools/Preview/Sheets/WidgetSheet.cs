/*
 * Lays out samples of the interface in three columns on one page: buttons and tabs on the left,
 * cards and labels in the middle, bars and signs on the right. Each section writes its places as
 * fixed design units through the helpers of Sheet. What is drawn later covers what came before, so
 * within a section a surface comes before the icons and texts on it. The sections share no state,
 * and all texts and amounts are plain samples.
 */
using Engine.Painting.Surfaces;
using Engine.Painting.Text;

namespace Preview.Sheets;

/// <summary>The parts of the interface side by side, in the places of their design.</summary>
internal sealed class WidgetSheet(float scale) : Sheet(scale)
{
    protected override void Draw()
    {
        DrawButtons();
        DrawTabs();
        DrawCards();
        DrawLabels();
        DrawBars();
        DrawSigns();
    }

    /// <summary>
    /// Two columns start at x 24 and 230, with buttons 190 wide and rows 86 apart from y 50. The
    /// captions sit about 74 below the top of their button.
    /// </summary>
    private void DrawButtons()
    {
        Text("Buttons", "heading", 24, 28);
        Labelled("button-go", "Play", "button", 24, 50, 190, 60);
        Note("primary, normal", 24, 124);
        Labelled("button-go", "Play", "button", 230, 50, 190, 60, SurfaceState.Hover);
        Note("hover", 230, 126);
        Labelled("button-go", "Play", "button", 24, 136, 190, 60, SurfaceState.Pressed);
        Note("pressed: drops 5", 24, 210);
        // The state changes the surface alone, so the dull text colour has to be given as well.
        Labelled("button-go", "Play", "button", 230, 136, 190, 60, SurfaceState.Disabled, "off-text");
        Note("disabled", 230, 210);
        Labelled("button", "Edit", "button", 24, 222, 190, 60);
        Note("second choice", 24, 296);
        Labelled("button-good", "Claim", "button-white", 230, 222, 190, 60);
        Note("claim", 230, 296);
        Labelled("button-bad", "Quit run", "button-white", 24, 308, 190, 60);
        Note("danger", 24, 382);
        Surface("button", 230, 308, 60, 60);
        // The icon is centred across, 14 from either side, but sits 11 from the top and 17 from
        // the bottom, a little above the middle of the whole button.
        Picture("back", "paper", 244, 319, 32, 32);
        Surface("button", 295, 308, 60, 60);
        Picture("settings", "paper", 309, 319, 32, 32, accent: "white");
        Surface("button-bad", 360, 308, 60, 60);
        Picture("close", "white-line", 374, 319, 32, 32);
        Note("icon buttons", 230, 382);
        Price("Buy", "coin", "450", 24, SurfaceState.Normal);
        Note("price, enough", 24, 468);
        Price("Buy", "gem", "120", 230, SurfaceState.Disabled);
        Note("price, too dear", 230, 468);
    }

    /// <summary>
    /// The state decides both the surface and the colours: anything other than Normal counts as too
    /// dear. The row is fixed at y 394, so just x can vary.
    /// </summary>
    private void Price(string text, string coin, string price, float x, SurfaceState state)
    {
        bool enough = state == SurfaceState.Normal;
        Surface("button-go", x, 394, 190, 60, state);
        Text(text, "button", x + 18, 421, colour: enough ? "ink" : "off-text");
        Surface("price", x + 76, 402, 96, 36);
        Picture(coin, "own", x + 82, 406, 28, 28);
        Text(price, "board", x + 116, 420, colour: enough ? "white" : "too-dear");
    }

    private void DrawTabs()
    {
        Text("Tabs", "heading", 24, 502);
        // The chosen tab starts 14 higher but ends on the same line as the others: 522 + 90 and
        // 536 + 76 are both 612.
        Surface("tab-chosen", 24, 522, 114, 90);
        Picture("heroes", "line", 62, 537, 38, 38, main: "heroes", accent: "white");
        Text("Heroes", "row", 24, 592, 114, TextAlign.Centre);
        Surface("tab-realms", 146, 536, 112, 76);
        Picture("realms", "white-line", 184, 547, 36, 36, accent: "ink");
        Text("Realms", "row", 146, 595, 112, TextAlign.Centre, "white");
        Surface("tab-locked", 266, 536, 154, 76);
        Picture("lock", "white-line", 282, 552, 24, 24, accent: "ink");
        Text("Shop", "row", 310, 564, colour: "white");
        Text("Unlocks at level 8", "second", 266, 591, 154, TextAlign.Centre, "white");
        Surface("toggle-on", 24, 652, 92, 46);
        Picture("check", "paper", 36, 664, 26, 26, main: "white");
        // The knob keeps 4 from the end of its track, on the right when on (72 + 40 + 4 = 116) and
        // on the left when off. The icon takes the side left free.
        Surface("toggle-knob", 72, 656, 40, 40);
        Surface("toggle-off", 128, 652, 92, 46);
        Picture("close", "paper", 182, 664, 24, 24, main: "locked");
        Surface("toggle-knob", 132, 656, 40, 40);
        Surface("slider", 246, 664, 164, 24);
        // The fill ends at 250 + 94 = 344, which is also the middle of the knob, 324 + 20. Move
        // both together.
        Surface("slider-fill", 250, 668, 94, 16);
        Surface("knob", 324, 654, 40, 44);
    }

    private void DrawCards()
    {
        Text("Cards and slots", "heading", 448, 28);
        Card("heroes/hollis-bust", "Hollis", "nerds", "legendary", 3, "4", 453, 55, SurfaceState.Normal);
        Card("heroes/corin-bust", "Corin", "athletes", "legendary", 3, "9", 583, 55, SurfaceState.Chosen);
        Surface("place", 710, 52, 118, 152);
        Picture("heroes/juno-bust", "missing", 722, 68, 94, 94);
        Surface("bar", 722, 166, 94, 26);
        Surface("bar-mana", 725, 169, 15, 20);
        Text("12/80", "number", 722, 179, 94, TextAlign.Centre);
        Surface("place", 450, 246, 118, 126);
        Surface("disc-good", 486, 274, 46, 46);
        Picture("plus", "paper", 496, 284, 26, 26, main: "white");
        Text("Empty", "row", 450, 339, 118, TextAlign.Centre, "place-text");
        Surface("place-locked", 710, 246, 118, 126);
        Picture("lock", "white-line", 751, 278, 36, 36, accent: "ink");
        Text("Level 5", "row", 710, 339, 118, TextAlign.Centre, "place-text");
        // Shorter than the default 146 and without stars; the star loop in Card then draws
        // nothing.
        Card("heroes/tavi-bust", "Tavi", "nerds", "epic", 0, "3", 583, 246, SurfaceState.Normal, 124);
    }

    /// <summary>
    /// Builds a card from the back to the front: ground, bust, rarity strip, name, stars, element
    /// disc and level. The strip hangs from the bottom edge, so a different height changes the room
    /// for the bust and nothing else in size.
    /// </summary>
    private void Card(string picture, string name, string element, string rarity, int stars, string level, float x, float y,
        SurfaceState state, float height = 146)
    {
        const float width = 112;
        Surface($"card-{element}", x, y, width, height, state);
        // Leaves 3 at the top and ends at the strip: a card of 146 gives a bust of 100, one of 124
        // gives 78.
        Picture(picture, "bust", x + 3, y + 3, width - 6, height - 43 - 3);
        Surface($"strip-{rarity}", x, y + height - 46, width, 46);
        Text(name, "number", x, y + height - 22, width, TextAlign.Centre);
        // Centres the row whatever the count, at 22 per star. Three stars start at x + 22, 44 and
        // 66, each 24 wide, so the row runs from 22 to 90 around the card's middle of 56.
        for (int star = 0; star < stars; star++) Picture("xp", "line", x + width / 2 - stars * 11 + star * 22 - 1, y + height - 58, 24, 24);
        // Sticks out 4 past the corner; the icon of 22 is then centred in the disc of 34, with 6
        // on each side.
        Surface($"disc-{element}", x - 4, y - 4, 34, 34);
        Picture(element, "white-line", x + 2, y + 2, 22, 22, accent: $"{element}-dark");
        Picture("xp", "line", x + width - 32, y - 10, 46, 46);
        Text(level, "row", x + width - 32, y + 15, 46, TextAlign.Centre);
    }

    private void DrawLabels()
    {
        Surface("tooltip", 448, 414, 382, 116);
        // Starts at 526, 4 above the tooltip's lower edge of 530, so that no gap shows between
        // them.
        Surface("tooltip-pointer-down", 490, 526, 36, 20);
        Surface("disc-rebels", 464, 446, 52, 52);
        Picture("rebels", "white-line", 472, 454, 36, 36, accent: "rebels-dark");
        Text("Rebels", "heading", 530, 445);
        // The colour tags and the line break go to the typesetter as they are; Text doesn't touch
        // them.
        Text("Strong against <color=#128CB8>Nerds</color>\nWeak against <color=#7A35D6>Musicians</color>", "body", 530, 487);
        Labelled("badge", "3", "badge", 454, 574, 28, 28);
        Labelled("badge", "NEW", "badge", 496, 573, 64, 30);
        Labelled("badge-good", "+6", "badge", 572, 571, 40, 34);
        Picture("xp", "line", 622, 560, 52, 52);
        Text("7", "heading", 622, 588, 52, TextAlign.Centre);
        Labelled("key", "Q", "row", 684, 574, 30, 28);
        Surface("board", 728, 566, 102, 44);
        Picture("xp", "line", 738, 576, 26, 26, main: "rebels");
        Text("3 left", "row", 772, 588, colour: "white");
        Surface("board", 448, 652, 186, 48);
        Picture("clock", "own", 460, 662, 28, 28);
        Text("1h 2m 5s", "board", 496, 676);
        Surface("board", 646, 652, 184, 48);
        Picture("coin", "line", 652, 658, 36, 36);
        // The room of 166 ends at x 812, which keeps the right-aligned number 18 away from the
        // edge of the board.
        Text("12,480", "board", 646, 676, 166, TextAlign.Right);
        Note("tooltip", 640, 546);
    }

    private void DrawBars()
    {
        Text("Bars", "heading", 872, 28);
        Bar("Health", "bar-good", 0.62f, 0.8f, "384", 62);
        Bar("Low, foes", "bar-bad", 0.2f, 0.34f, "58", 102);
        Bar("Mana", "bar-mana", 0.4f, 0, "38/100", 142);
        // Has to follow its Bar, as it covers the left end of it.
        Picture("mana", "line", 1006, 122, 36, 36);
        Bar("Experience", "bar-go", 0.4f, 0, "120/300", 182);
        Bar("Summon", "bar-summon", 0.7f, 0, "", 222);
        Text("Ability button", "heading", 872, 266);
        Ability("rebels", "heroes/rook-bust", "tank", "rebels", 876, 0.4f, "512");
        Ability("musicians", "heroes/marlo-bust", "bolt", "supercharge", 1050, 1, "298");
    }

    /// <summary>
    /// Shares are from 0 to 1 of an inner width of 240, which leaves 3 on each side of the groove.
    /// The number is free text and isn't checked against the share.
    /// </summary>
    private void Bar(string name, string fill, float part, float trail, string number, float middle)
    {
        Text(name, "row", 872, middle);
        Surface("bar", 1010, middle - 14, 246, 28);
        // The trail starts at the same left edge as the fill and lies under it, so just the
        // difference shows: 0.8 against 0.62 leaves 192 - 148.8 = 43.2. A trail of 0 is skipped.
        if (trail > 0) Surface("bar-trail", 1013, middle - 11, 240 * trail, 22);
        Surface(fill, 1013, middle - 11, 240 * part, 22);
        Text(number, "number", 1010, middle, 246, TextAlign.Centre);
    }

    /// <summary>At its real size, unlike the others.</summary>
    private void Ability(string element, string hero, string icon, string face, float x, float charge, string health)
    {
        Surface($"button-{face}", x, 304, 104, 104);
        Picture(icon, "white-line", x + 24, 324, 56, 56, accent: "ink");
        Surface($"portrait-{element}", x - 8, 280, 56, 56);
        Picture(hero, "portrait", x - 5, 283, 50, 50);
        Labelled("key", "1", "row", x + 78, 296, 28, 26);
        Surface("column", x + 108, 310, 18, 98);
        // Grows upwards from a fixed foot at 313 + 92 = 405: a charge of 0.4 is 36.8 high and
        // starts at 368.2. A charge of 1 or more switches to the full style.
        Surface(charge < 1 ? "column-fill" : "column-full", x + 111, 313 + 92 * (1 - charge), 12, 92 * charge);
        Surface("bar", x, 416, 128, 28);
        // The fill is 100 wide whatever health says, so the two must be matched by hand if it
        // matters.
        Surface("bar-good", x + 3, 419, 100, 22);
        Text(health, "number", x, 430, 128, TextAlign.Centre);
    }

    private void DrawSigns()
    {
        Text("Elements, rarity", "heading", 872, 466);
        string[] elements = ["athletes", "musicians", "nerds", "rebels"];
        for (int i = 0; i < 4; i++)
        {
            Surface($"disc-{elements[i]}", 882 + i * 104, 482, 48, 48);
            Picture(elements[i], "white-line", 890 + i * 104, 490, 32, 32, accent: $"{elements[i]}-dark");
            // The room of 100 starts 26 left of the disc, which puts both middles on the same
            // line: 856 + 50 = 882 + 24.
            Text(elements[i], "second", 856 + i * 104, 540, 100, TextAlign.Centre);
        }
        string[] rarities = ["rare", "epic", "legendary"];
        for (int i = 0; i < 3; i++)
        {
            // The banners borrow the first three elements, while the tapes below show the
            // rarities; they share the index and the spacing of 130, not a meaning.
            Surface($"banner-{elements[i]}", 872 + i * 130, 560, 122, 40);
            Labelled($"tape-{(i == 0 ? "blue" : i == 1 ? "purple" : "gold")}", rarities[i], "number", 872 + i * 130, 620, 122, 40);
        }
        Labelled("tape-orange", "Realms", "title", 1060, 664, 200, 54);
    }

    /// <summary>
    /// The room equals the width of a button, so a note given the button's x is centred under it.
    /// </summary>
    private void Note(string text, float x, float middle) => Text(text, "second", x, middle, 190, TextAlign.Centre);
}
