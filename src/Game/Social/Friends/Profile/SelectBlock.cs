/*
 * Layers a picture and a small mark on a slot button. The constructor fixes the kind, index and
 * lock, and picks a lock or a tick as the mark; Select then only swaps the face and shows or hides
 * that mark. Construction doesn't set the mark's visibility, so Select has to settle it, also for
 * a block that isn't chosen.
 */
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>An avatar or frame to choose. The chosen one is ringed and ticked, and a locked one is dark.</summary>
public sealed class SelectBlock : Button
{
    private const float PictureSize = 156;

    public WhichBlock thisBlockType { get; }
    public int index { get; }
    public bool islocked { get; }

    private readonly Gallery art;
    private readonly Sprite mark;

    public SelectBlock(Community community, WhichBlock kind, int index, bool isLocked) : base(community.Ui.Art["ui/Slot"])
    {
        var ui = community.Ui;
        var lists = community.Social.teamModuleScriptable;
        var isFrame = kind == WhichBlock.FrameBlock;
        thisBlockType = kind;
        this.index = index;
        islocked = isLocked;
        art = ui.Art;
        Name = $"{(isFrame ? "Frame" : "Avatar")} {index}";
        Size = new(194);
        Corner = 36;
        var picture = Content.Add(ui.Picture(isFrame ? lists.AvtarFrame(index) : lists.AvtarSpritePic(index), PictureSize));
        // The account picture is a node of its own, so the dark tint below reaches only the
        // picture from the lists.
        if (kind == WhichBlock.AccountPicture) Content.Add(new NewProfilePicScript(community, PictureSize));
        if (isLocked) picture.Tint = Colour.Of("#4a3a40a0");
        mark = Content.Add(ui.Picture(isLocked ? "ui/Lock" : "ui/Checkmark", 72));
        mark.Place = new(58, 58);
    }

    public void Select(bool isSelected)
    {
        Face = art[isSelected ? "ui/SlotChosen" : "ui/Slot"];
        mark.IsVisible = isSelected || islocked;
    }

    public void ShakeLock() => mark.Begin().Shake(10, 0.3);
}
