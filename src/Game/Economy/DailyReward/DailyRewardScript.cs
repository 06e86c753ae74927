/*
 * Shows the ladder as seven cards and opens the gift that is due. ShowDays builds all cards anew
 * from the ladder, both at the start and on each new day, and keeps the button of the due card in
 * GiftImage. A press on it claims the gift, hands the result to DayGiftShow and closes the panel.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The panel of the seven daily gifts, of which today's can be opened.</summary>
public sealed class DailyRewardScript : Dialog
{
    private static readonly Vector2 CardSize = new(276, 320);

    /// <summary>The button that opens today's gift, or null if that gift was taken.</summary>
    public Button? GiftImage { get; private set; }

    private readonly DailyRewardLadder ladder;

    public DailyRewardScript(Ui ui, DailyRewardLadder ladder) : base(ui, ui.Texts["DailyReward/Title"], Theme.Blue.Framed, width: 980)
    {
        // ShowDays reads this field, so it must be set before the first call below.
        this.ladder = ladder;
        Name = "DailyReward";
        PlayPopUpSound = false;
        Closed += () => Stage.Sound("UiPopupClose");
        var sun = SetFigure("shop/DailyRewardHeader", 940, hiddenHeight: 10);
        sun.Begin().Wait(0.6).RotateTo(1.2f, 1.3, AutoEase.SineInOut).Then().RotateTo(-1.2f, 1.3, AutoEase.SineInOut).Loop();
        Content.Spacing = Gap.Medium;
        Content.Padding = Content.Padding with { Left = Gap.Large, Right = Gap.Large };
        ShowDays();
        ui.Game.Days.OnNewDay(ShowDays, Life);
    }

    public void PlayGiftAnimation()
    {
        if (GiftImage is null) return;
        var granted = ladder.Take();
        // Take checks again whether a gift is due, so a refused claim leaves the panel open and
        // starts no show.
        if (granted is null) return;
        Ui.Open(new DayGiftShow(Ui, granted, GiftImage.ToSurface(GiftImage.Size / 2)));
        Close();
    }

    protected override void Opened() => Stage.Sound("UiDailyRewardShow");

    private void ShowDays()
    {
        // The seventh card is as wide as three cards and the two gaps between them.
        var lastCardSize = CardSize with { X = 3 * CardSize.X + 2 * Gap.Medium };
        List<DailyRewardReward> cards =
        [
            .. Enumerable.Range(1, DailyRewardLadder.Days)
                .Select(day => new DailyRewardReward(Ui, ladder, day, day == DailyRewardLadder.Days ? lastCardSize : CardSize)),
        ];
        // Seven cards in chunks of three give rows of 3, 3 and 1.
        Content.Refill(cards.Chunk(3).Select(line => new Row(Gap.Medium, line)));
        GiftImage = cards.Select(card => card.Gift).FirstOrDefault(gift => gift is not null);
        // Each refill creates a new button, so the handler has to be attached every time.
        GiftImage?.Pressed += PlayGiftAnimation;
        Below.Refill(new Row(
            Gap.Large,
            Ui.Heading(Texts[GiftImage is null ? "DailyReward/Next" : "DailyReward/Tap"], on: Theme.Purple),
            GiftImage is null ? new CountdownChip(Ui, Ui.Game.Days.Tomorrow, ChipLook.Dark) : null));
    }
}
