using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Year;

/// <summary>A simulated player, who acts according to their temper.</summary>
internal sealed partial class Player(Temper temper, Device device, World world, Dice dice)
{
    private const int MaxGiftVisits = 5;
    private const int MinTeamLevel = 21;

    /// <summary>If a clock was ahead, no daily reward is paid until the days that it skipped have passed.</summary>
    private const int MaxDaysWithoutReward = 16;

    private static readonly string[] DailyRewardPayers =
        [nameof(DailyRewardLadder), nameof(Vexo_DailyBonusRewardController), nameof(FreeCoins), nameof(Vexo_SpinWheelManager)];

    private static readonly string[] ButtonsToPress =
        ["Claim", "Spin", "Play free", "Join", "Start", "Choose", "Quest 1", "Offer 1", "Cloche 1"];

    public Device Device => device;

    /// <summary>The highest level that the player has reached.</summary>
    public int Level { get; private set; }

    public string? Id { get; private set; }

    private Look Look => device.Game.Look;

    private GameApp App => device.Game.App;

    private List<Offer> Pressable => new StageReader(App.Ui.Stage, App.Ui.Input).Pressable();

    private readonly Dictionary<string, (int Times, int Day)> lastPaid = [];
    private int daysToStayAway;

    /// <summary>The last gift from the staff, known by its number of coins, and the number of visits to the inbox since then.</summary>
    private (int Coins, int Visits)? gift;

    /// <summary>Decides whether the player plays today. It is called once a day, because it counts the days of absence.</summary>
    public bool ComesToday()
    {
        if (daysToStayAway > 0)
        {
            daysToStayAway--;
            return false;
        }

        if (temper == Temper.Casual) daysToStayAway = dice.Next(25) == 0 ? dice.Next(7, 35) : dice.Next(2);
        return true;
    }

    public void Play()
    {
        ChooseEnglish();
        while (App.Scene.Kind == MyScenes.Start && App.Ui.Panels.Count == 0 && App.Game.Clocks.Real.Now < 30) Do("wait 1");
        if (App.Scene.Kind == MyScenes.Match3Scene) Do("win");
        Do("home");
        if (device.WasAwayForLong && Look.Lives < 5) device.Complain($"After a long break the player has {Look.Lives} lives.");
        if (world.IsTeam) MeetTheTeam();

        // On a bad day the player loses until no life is left, and then tries once more.
        var losses = temper != Temper.Keen && dice.Next(40) == 0 ? Look.Lives + 1 : 0;
        for (var i = 0; i < losses; i++) PlayALevel(toWin: false);
        if (world.IsTeam) TakeAQuest();
        if (temper == Temper.Keen) PlayForPrizes();
        var levels = temper == Temper.Casual ? dice.Next(1, 3) : dice.Next(2);
        for (var i = 0; i < levels; i++) PlayALevel(toWin: dice.Next(temper == Temper.Keen ? 8 : 4) > 0);

        // A level every three days brings every player to the last level within the year.
        if (Look.Level < world.Day / 3) PlayALevel(toWin: true);

        if (dice.Next(3) == 0) GoOnAnOuting();
        if (temper == Temper.Curious) PressAtRandom();
        if (temper == Temper.Keen || dice.Next(3) == 0) Collect();
        if (dice.Next(temper == Temper.Keen ? 2 : 4) == 0) Decorate();
        if (temper == Temper.Keen)
        {
            OpenAGift();
            CheckDailyRewards();
        }

        Level = Math.Max(Level, App.Game.MyDB.CurrentLevel);
        Id = App.Game.Cloud.PlayerId;
    }

    private void Do(string steps) => device.Do(steps);

    /// <summary>Presses the control with this title. Returns false if there is none.</summary>
    private bool Try(string words)
    {
        // A semicolon would end the step, and the monkey may have typed one into a title.
        var isThere = !words.Contains(';') && Pressable.Exists(offer => offer.IsCalled(words));
        if (isThere) Do($"try {words}");
        return isThere;
    }

    /// <summary>Presses the control with this title, or else one whose title contains it.</summary>
    private bool TrySimilar(string words)
    {
        if (Try(words)) return true;
        return Pressable.Find(offer => offer.Title.Contains(words)) is { } similar && Try(similar.Title);
    }

    /// <summary>Follows one of the <see cref="Outings"/>, and looks around at its end.</summary>
    private void GoOnAnOuting()
    {
        var outing = dice.Pick([.. Outings.Alone, .. world.IsTeam ? Outings.Together : []]).Split("; ");
        if (!Try(outing[0])) return;
        foreach (var words in outing[1..])
        {
            Do("wait 1.5");
            TrySimilar(words);
        }

        if (dice.Next(2) == 0) VisitTabs();
        LetMonkeyPress(temper == Temper.Curious ? 20 : 5);
        Do("home");
    }

    /// <summary>Visits the tabs of the open screen.</summary>
    private void VisitTabs()
    {
        foreach (var tab in Pressable.Where(offer => offer.Control.Parent is Tabs or Pills).Select(offer => offer.Title).ToList())
            if (Try(tab)) Do("wait 0.5");
    }

    private void PlayALevel(bool toWin)
    {
        Do("try Level; wait 1");
        // The casual player uses more boosters than they earn, and closes the panel that then offers some.
        if (temper == Temper.Casual && Try("MagicBowl") && Look.Open.Count > 1) Do("back");
        if (Try("Play"))
        {
            for (var i = 0; i < 10 && App.Scene.Kind != MyScenes.Match3Scene; i++) Do("wait 0.5");
            if (App.Scene is { Kind: MyScenes.Match3Scene, Play: { } play })
            {
                var canBeLost = play.Goals.Targets.Count > 0;
                if (temper == Temper.Curious && dice.Next(3) == 0) LetMonkeyPress(20);
                else Do(toWin || !canBeLost ? "win" : "lose");
                if (temper == Temper.Curious && dice.Next(3) == 0) LetMonkeyPress(8);
                if (temper == Temper.Keen && Feast is { IsClaimReady: true } && dice.Next(8) == 0) ComeBackByAShortcut();
            }
        }
        Do("home");
    }

    /// <summary>Follows every button that calls for attention.</summary>
    private void Collect()
    {
        // A button may have two things to give, so it is visited twice. If it still calls then, something can't be collected.
        var visited = VisitAll(CallingButtons());
        visited = VisitAll(CallingButtons().Where(visited.Contains));
        foreach (var name in CallingButtons().Intersect(visited)) world.Findings.Count($"still calls: {name}");
        if (Pressable.FindAll(offer => offer.Control is SideButton) is [_, ..] buttons) Visit(dice.Pick(buttons).Control.Name);

        if (dice.Next(3) > 0 || !Try("Events")) return;
        Do("wait 0.5");
        var buttonsWithBadge = NodesIn(App.Ui.SceneLayer).OfType<Badge>().Where(badge => badge.IsVisible).Select(ButtonOf).ToList();
        foreach (var offer in Pressable.Where(offer => buttonsWithBadge.Contains(offer.Control)))
        {
            // Each visit ends on the home screen.
            Try("Events");
            Visit(offer.Control.Name is "" ? offer.Title : offer.Control.Name);
        }
        Do("home");

        static Node? ButtonOf(Node? node) => node is null or Button ? node : ButtonOf(node.Parent);
    }

    /// <summary>Visits these screens in turn, and returns the names of those that could be opened.</summary>
    private List<string> VisitAll(IEnumerable<string> names)
    {
        List<string> visited = [];
        foreach (var name in names)
            if (Visit(name)) visited.Add(name);
        return visited;
    }

    private List<string> CallingButtons() =>
        [.. Pressable.Where(offer => offer.Control is SideButton { State.CanCollect: true }).Select(offer => offer.Control.Name)];

    /// <summary>
    /// Opens a screen, presses up to two of the <see cref="ButtonsToPress"/>, and goes home. Returns false if the screen can't be opened.
    /// </summary>
    private bool Visit(string name)
    {
        if (!Try(name)) return false;
        Do("wait 1");
        var buttons = ButtonsToPress.Intersect(Pressable.SelectMany(offer => offer.Words.Append(offer.Control.Name))).Take(2);
        foreach (var button in buttons.ToList()) Do($"try {button}; wait 2");
        Do("home");
        return true;
    }

    private void Decorate()
    {
        if (Look.Stars == 0) return;
        if (dice.Next(4) == 0) Try("Switch rooms");
        if (!Try("Decorate")) return;
        var turnsWithoutProgress = 0;
        for (var i = 0; i < 30 && turnsWithoutProgress < 4; i++)
        {
            var task = Look.Stars == 0 ? null
                : Pressable.SelectMany(offer => offer.Words.Append(offer.Title)).FirstOrDefault(world.Tasks.Contains);
            var hasProgress = Try("Skip") || (Try($"Option {dice.Next(1, 4)}") && Try("Done")) || (task is not null && Try(task));
            turnsWithoutProgress = hasProgress ? 0 : turnsWithoutProgress + 1;
            Do("wait 1");
        }
        Do("home");
    }

    /// <summary>Lets the monkey press at random, starting from a button of the home screen.</summary>
    private void PressAtRandom()
    {
        for (var i = 0; i < 2; i++)
        {
            if (Look.Controls is [_, ..] buttons) Try(dice.Pick([.. buttons]));
            LetMonkeyPress(25);
            Do("home");
        }
    }

    private void LetMonkeyPress(int times)
    {
        Do($"monkey {times}");
        device.Game.Said.Clear();
        ChooseEnglish();
    }

    private void ChooseEnglish()
    {
        // Whatever language the monkey has chosen, the player reads only English.
        if (App.Find<LanguageFeature>()?.Languages is { ActiveLanguage: not LocalizationManager.DefaultLanguageCode } languages)
            languages.ChangeLanguage(LocalizationManager.DefaultLanguageCode);
    }

    private void MeetTheTeam()
    {
        if (App.Find<SocialDataFeature>()?.Social is not { } social || !App.Game.Cloud.IsOnline || Look.Level < MinTeamLevel) return;
        if (social.PlayerId is null) Do("try Settings; try SignIn; try Sign in; wait 1; try OK; home");
        else if (social.CurrentTeam.Team.TeamID == "") Join(social);
        else if (dice.Next(15) == 0) Befriend();
        else if (dice.Next(2) == 0 && Try("Team"))
        {
            world.Fill(social.CurrentTeam.Team.TeamID);
            Do("wait 1; try Ask for lives; try Help; try Help");
            if (dice.Next(3) == 0 && Try("Message") && App.Ui.Input.Focus is TextField) Do("type Good morning; key Enter; back");
            if (Try("Inbox")) Do("wait 1; try Accept; try Accept");
            Do("home");
        }
    }

    /// <summary>
    /// Opens a gift from the staff. The gift is marked in the cloud and paid on the device. It must be paid once, whatever happens to the
    /// two writes.
    /// </summary>
    private void OpenAGift()
    {
        // If the game was killed during a sign-in, the cloud already has a player, but the game asks to sign in again.
        if (App.Game.CloudSave.PlayerId is not { } id || !App.Game.Cloud.IsOnline || Look.Level < InboxFeature.UnlockLevel) return;
        if (gift is null && dice.Next(4) == 0) gift = (Coins: world.SendAGift(id), Visits: 0);
        if (gift is not { } sent) return;
        // The gift is always under "Message". Every third visit collects the events' rewards instead.
        var tab = sent.Visits % 3 == 0 ? "Rewards" : "Message";
        if (Try("Events")) Do($"wait 1; try Inbox; wait 1; try {tab}; wait 1; try Claim; wait 1");
        Do("home");

        var times = device.Ledger.Paid.Count(paid => paid.Rewards.AmountOf(RewardTypes.Coin) == sent.Coins);
        var isLastVisit = sent.Visits == MaxGiftVisits;
        if (times > 1 || (times == 0 && isLastVisit)) device.Complain($"A gift from the staff was paid {times} times.");
        gift = isLastVisit ? null : (sent.Coins, sent.Visits + 1);
    }

    /// <summary>Complains if a daily reward is no longer paid.</summary>
    private void CheckDailyRewards()
    {
        foreach (var payer in DailyRewardPayers)
        {
            var times = device.Ledger.Paid.Count(paid => paid.Payer == payer);
            if (times == 0) continue;
            if (!lastPaid.TryGetValue(payer, out var last) || times > last.Times) lastPaid[payer] = (times, world.Day);
            else if (world.Day - last.Day > MaxDaysWithoutReward)
                device.Complain($"{payer} has paid nothing for {MaxDaysWithoutReward} days.");
        }
    }

    private void Befriend()
    {
        Do("try Profile; try Friends; try Add friends; try Player search");
        if (dice.Pick(world.Players).Id is { } id && App.Ui.Input.Focus is TextField) Do($"type {id}; key Enter; wait 1; try Add");
        Do("home");
    }

    private void Join(SocialData social)
    {
        // These buttons only open the page of a random team.
        Do("try Team; wait 1; try Join; try Random; wait 1; home");
        if (world.TeamToJoin() is { } team) social.TeamMembership.LeaveTeam_JoinNewIfProvided(team);
        else if (temper == Temper.Keen)
            social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates", TeamDESC = "Kind bakers", TeamIcon = 3 });
        Do("wait 1; home");
    }

    private static IEnumerable<Node> NodesIn(Node node) => node.Children.SelectMany(NodesIn).Prepend(node);
}
