/*
 * Builds the banner for either side of a duel and fills it with a duellist or a placeholder. The
 * constructor fixes side, colours and position. Show and ShowStranger may follow each other in any
 * order, since ShowFace replaces the previous picture.
 */
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The banner of one side of a duel, with picture, name and points.</summary>
public sealed class DuelBanner : Node
{
    private const float FaceSize = 236;

    public Label Points { get; }

    public Label NameText { get; }

    public Node? Face { get; private set; }

    private readonly Community community;
    private readonly Node visiblePart;
    private readonly Sprite cloth;

    public DuelBanner(Community community, bool isPlayer)
    {
        this.community = community;
        var ui = community.Ui;
        Size = new(380, 572);
        Pivot = new(0.5f, 0);
        Place = new(isPlayer ? 200 : 880, 318);
        // Clips the cloth, so Unroll can shorten what is seen while the banner's own Size stays
        // the same.
        visiblePart = Add(new Node { Size = Size, Pivot = TopLeft, HidesOverflow = true });
        cloth = visiblePart.Add(new Sprite(ui.Art[isPlayer ? "races/BattleBannerBlue" : "races/BattleBannerRed"]) { Pivot = TopLeft });

        NameText = cloth.Add(ui.Heading("", 52, isPlayer ? Theme.Blue : Theme.Red));
        NameText.Place = new(190, 350);
        NameText.SingleLineWidth = 270;

        Points = cloth.Add(ui.OneLine("0", 76, (isPlayer ? Theme.Blue : Theme.Red).Rim));
        Points.Place = new(190, 444);
    }

    public void Show(IBotData duellist, bool isPlayer)
    {
        ShowFace(community.FaceOf(duellist, isPlayer, FaceSize));
        NameText.Words = community.NameOf(duellist);
        Points.Words = $"{duellist.Gain}";
    }

    /// <summary>Shows a placeholder with any face, until the opponent is known.</summary>
    public void ShowStranger(int avatar = 0, int frame = 0)
    {
        // Points stays untouched, so a new banner keeps its "0".
        ShowFace(community.FaceOf(new LightningClashUser { Avtar = avatar, Frame = frame }, isPlayer: false, FaceSize));
        NameText.Words = community.Ui.Texts["Opponent"];
    }

    /// <summary>
    /// The visible height grows from 60 to 572. At t = 0.5 it is 60 + 512 * 0.5 = 316.
    /// </summary>
    public void Unroll() => Begin().Change(0.5, t => visiblePart.Height = 60 + (Height - 60) * (float)t, AutoEase.QuadOut);

    private void ShowFace(Node face)
    {
        // Null on the first call. Later, the old face would stay on the cloth without this.
        Face?.Remove();
        Face = cloth.Add(face);
        Face.Place = new(190, 190);
    }
}
