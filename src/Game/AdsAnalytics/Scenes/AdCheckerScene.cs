using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics.Scenes;

public sealed class AdCheckerScene : UiScene
{
    protected override void Build()
    {
        var ads = new AdsMaster(Ui, new(Game));
        ads.MakeInstance(Game.Figures.Read<AdsData>()!, new BakeryAdNetwork(Ui, Enum.GetValues<AdType>()));
        ads.MobileAdsInitialize();
        new BannerAdMarginSpace(Ui, ads).Start(Stage.Root.Life);
        ads.AskForBanner(BannedAdPopupTypes.Initial);
        var view = Ui.CoverLayer.Add(new AdCheckerView(Ui, ads));

        Step("let the network start", () => PassTime(3));
        Expect("it shows the state of the banner", () => view.Lines.Text.Contains("Banner Visible Ad : Show"));
        Step("drag it", () => Drag(view, 700, 1100));
        Expect("it has moved, and is still open", () => view is { Y: > 420, IsExpanded: true });
        Step("press its header", () => Click(view.Header));
        Expect("it is folded up", () => !view.IsExpanded);
    }
}
