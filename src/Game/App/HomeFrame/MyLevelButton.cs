/*
 * Shows the number and difficulty of the next level and enters it when pressed. After a won match
 * it starts with the level before, until PlayLevelWinAnimation swaps the number. TurnOnNoramlBtn
 * draws both states, and showsPreviousLevel tells it which one.
 */
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The large button for the next level. After a win, it changes from the old number to the new one.</summary>
public sealed class MyLevelButton : TextButton
{
    private readonly GameApp app;
    private readonly ClickParticlePlayer LevelUnlockParticle;
    private readonly Sprite emblem;
    private bool showsPreviousLevel;
    private int LevelNo;

    public MyLevelButton(GameApp app) : base(app.Ui.Stage, Tint.Green, "", 580, 188)
    {
        this.app = app;
        Name = "Level";
        IsMain = true;
        Clock = app.Ui.Stage.Clocks.Real;
        // A won level counts only if the player comes straight from the match, not from another
        // scene.
        showsPreviousLevel = app.SceneController is { isWonLastLevel: true, CameFrom: MyScenes.Match3Scene };
        emblem = Add(new Sprite(app.Ui.Art["shop/EmblemHard"]) { Size = new(132), Place = new(44, 20), Turn = 12 });
        LevelUnlockParticle = Add(new ClickParticlePlayer(app.Ui) { Anchor = new(0.5f) });
        Pressed += () => app.Enter(Door.Level);
        app.Ui.Follow(this, TurnOnNoramlBtn);
    }

    /// <summary>Called when the home screen can be seen.</summary>
    public void PlayLevelWinAnimation()
    {
        if (!showsPreviousLevel) return;
        // Waits 0.3 seconds, squashes the button to 1.08 by 0.82, swaps the number while it is
        // flattest, then springs back. The flag has to be cleared before the refresh, or the
        // refresh would find the old number and return early.
        Begin().Wait(0.3).Then().ScaleTo(1.08f, 0.82f, 0.12, AutoEase.QuadOut).Then(() =>
        {
            showsPreviousLevel = false;
            TurnOnNoramlBtn();
            foreach (var x in (float[])[-190, 0, 190]) LevelUnlockParticle.PlayclickParticleSystem(new(x, -30));
            app.Ui.Stage.Sound("PowerGoInButton");
        }).ScaleTo(1, 1, 0.35, AutoEase.BackOut);
    }

    /// <summary>Shows the level's number and difficulty.</summary>
    private void TurnOnNoramlBtn()
    {
        // CurrentLevel already includes the win. If it is 12, the button shows 11 before the
        // animation and 12 after it.
        var level = app.Game.MyDB.CurrentLevel - (showsPreviousLevel ? 1 : 0);
        var texts = app.Ui.Texts;
        // LevelNo starts at 0, so the first refresh with any other level draws the button. After
        // that, only a new number does.
        if (LevelNo == level) return;
        LevelNo = level;
        var isThere = app.Levels.IsPlayable(level);
        // The difficulty is looked up only for a playable level. Otherwise the button counts as
        // easy: green, without an emblem.
        var difficulty = isThere ? app.Levels.GetLevelDifficulty(level) : CandyLevelDifficulty.EasyLevel;
        var isHard = difficulty is CandyLevelDifficulty.HardLevel or CandyLevelDifficulty.SuperHardLevel;
        Words = isThere ? texts["Level/Number", level] : texts["Home/MoreSoon"];
        Tint = isHard ? Tint.Red : Tint.Green;
        emblem.IsVisible = isHard;
        emblem.Picture = app.Ui.Art[difficulty == CandyLevelDifficulty.SuperHardLevel ? "shop/EmblemSuperHard" : "shop/EmblemHard"];
    }
}
