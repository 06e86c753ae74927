/*
 * Runs the advertisement checker over a bakery network: it starts the advertisements, asks for the
 * initial banner, then drags the checker and folds it up by its header.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics.Scenes;

public sealed class AdCheckerScene : UiScene
{
    protected override void Build()
    {
        var ads = new AdsMaster(Ui, analytics: new(Game));
        ads.MakeInstance(Game.Figures.Read<AdsData>()!, new BakeryAdNetwork(Ui, Enum.GetValues<AdType>()));
        ads.MobileAdsInitialize();
        new BannerAdMarginSpace(Ui, ads).Start(Stage.Root.Life);
        ads.AskForBanner(BannedAdPopupTypes.Initial);
        var view = Ui.CoverLayer.Add(new AdCheckerView(Ui, ads));
        // Kept from before the drag, so that the later check can tell that the view's Y has grown.
        var startY = view.Y;

        Step("let the network start", () => AdvanceTime(3));
        Expect("the checker shows the state of the banner", () => view.Lines.Text.Contains("Banner Visible Ad : Show"));
        Step("drag the checker", () => Drag(view, 700, 1100));
        Expect("it has moved, and is still open", () => view.Y > startY && view.IsExpanded);
        Step("press its header", () => Click(view.Header));
        Expect("it is folded up", () => !view.IsExpanded);
    }
}
