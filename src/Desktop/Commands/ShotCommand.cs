/*
 * Sets up a game session without a window, brings it to a chosen moment and saves that moment as a
 * picture. The action in Create works in a fixed order: open what the options name, run the
 * scene's steps, play moves and follow the lesson if there is a level, advance the clocks, then
 * save. Time passes by hand here, through the session's clocks. When all scenes are asked for,
 * Album draws them and the single-picture path isn't entered.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using Dornapel.Game;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.Play;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Desktop;

/// <summary>Draws one or more moments of the game to a picture file. It needs no window and no screen.</summary>
internal static class ShotCommand
{
    public static Command Create()
    {
        var file = new Argument<string>("OUT.png") { Description = "The picture to write, or a folder with --scene all." };
        var size = new Option<(int Width, int Height)?>("--size")
        {
            Description = "The size in pixels. The default is 540x960, or 1600x900 for the editor.",
            HelpName = "WxH",
            CustomParser = ReadSize,
        };
        var after = new Option<double>("--after")
        {
            Description = "Let the game run for this long first.",
            HelpName = "SECONDS",
        }.AtLeast(0);
        var strip = new Option<int>("--strip")
        {
            Description = "Draw this many moments side by side.",
            HelpName = "K",
            DefaultValueFactory = _ => 1,
        }.AtLeast(1);
        var every = new Option<double>("--every")
        {
            Description = "The time between two moments of a strip.",
            HelpName = "SECONDS",
            DefaultValueFactory = _ => 0.1,
        }.AtLeast(0);
        var steps = new Option<int>("--steps")
        {
            Description = "Run this many steps of the scene first. --after counts from the last of them.",
            HelpName = "K",
        }.AtLeast(0);
        var moves = new Option<string>("--moves")
        {
            Description =
                "Moves to play on the level first, as for ./play board. The picture shows the beginning of the last move.",
            HelpName = "MOVES",
            DefaultValueFactory = _ => "",
        };
        var lesson = new Option<int>("--lesson")
        {
            Description = "Show the level's lesson, and follow this many of its steps first.",
            HelpName = "K",
        }.AtLeast(0);
        var language = new Option<string?>("--language") { Description = "The language of the texts, as in French.", HelpName = "NAME" };
        var command = new Command("shot", "Draw any moment of the game to a picture.")
        {
            file, size, after, strip, every, steps, moves, lesson, language,
        };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            // At the first moment of a scene, its panel hasn't appeared yet.
            var settles = options.SceneName is not null && call.GetValue(strip) == 1 && !IsGiven(call, after);
            // One picture of a scene waits for the panel to settle, unless --after was typed. Even
            // a typed --after 0 is kept, which is why IsGiven is asked and not the value. A strip
            // starts at 0 by default, so it can show the panel appearing.
            var seconds = settles ? Album.SettlingTime : call.GetValue(after);
            if (options.SceneName == StartOptions.AllScenes)
            {
                // The sessions aren't made here, so the change of language goes along as a
                // callback.
                return Album.Draw(options, call.GetRequiredValue(file), call.GetValue(size), seconds,
                    touchUp: session => UseLanguage(session, call.GetValue(language)));
            }
            var picture = OutFile.From(call, file);
            using var session = new Session(options.ForGame() with { IsUnattended = true });
            // The steps of a scene find buttons by their English words, so a scene changes its language only at the end.
            if (options.SceneName is null) UseLanguage(session, call.GetValue(language));
            // Null when no scene was opened; the loop below then has nothing to run.
            var scene = options.OpenIn(session);
            var clocks = session.Stage.Clocks;
            foreach (var step in scene?.Steps.Take(call.GetValue(steps)) ?? [])
            {
                // Time passes before each step and not after it, so the advance by --after starts
                // right at the last step. Take runs nothing for the default 0, and all steps if K
                // is larger than their number.
                clocks.Advance(SmallScene.StepTime);
                step.Run();
            }
            if (options.Level is not null && session.App.Scene.Play is { } play)
            {
                // The tutorial is skipped only if --lesson is missing. A typed --lesson 0 keeps it
                // and shows its beginning.
                if (!IsGiven(call, lesson)) play.Lesson.SkipTutorial();
                foreach (var line in MoveScript.Run(play, clocks.Advance, call.GetValue(moves)!, stopsInLast: true))
                    Console.Error.WriteLine(line);
                FollowLesson(play, clocks.Game, call.GetValue(lesson));
            }
            clocks.Advance(seconds);
            // This must follow the steps, which look for English words, and come before the
            // picture is saved. For a scene it is the first change of language.
            UseLanguage(session, call.GetValue(language));
            var (width, height) = call.GetValue(size) ?? session.Stage.UsualPixels;
            // Saving gets the clock's Advance too, because a strip has to move time on between its
            // moments.
            Snapshot.Save(session.Stage, picture, width, height, call.GetValue(strip), call.GetValue(every), clocks.Advance);
            return 0;
        });
        return command;
    }

    /// <summary>
    /// An option that wasn't typed has either no result or an implicit one made from its default.
    /// GetValue can't tell these from a typed 0, but this can.
    /// </summary>
    private static bool IsGiven(ParseResult call, Option option) => call.GetResult(option) is { Implicit: false };

    private static void UseLanguage(Session session, string? language)
    {
        if (language is null or "English") return;
        var isKnown = new Proofreader(session.App.Assets).UseLanguage(session.Stage, language);
        // An unknown language stops the command here instead of leaving a picture in English.
        if (!isKnown) throw new IOException($"There is no table texts/{language}.json beside the English one.");
    }

    /// <summary>
    /// Gives the mocked input once for each step, then runs the game frame by frame until another
    /// step is shown or the tutorial has ended. While nothing is shown, the lesson is between two
    /// steps, so the wait goes on.
    /// </summary>
    private static void FollowLesson(MyCandyLevelMaster play, Clock clock, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            // Remembered before the input, because the wait below compares against it to notice
            // the change.
            var step = play.Lesson.Shown;
            play.Lesson.MockUserInput();
            while (play.Lesson.HasTutorial && (play.Lesson.Shown is null || play.Lesson.Shown == step)) clock.Advance(Clock.Frame);
        }
    }

    private static (int Width, int Height)? ReadSize(ArgumentResult given)
    {
        const int maxSide = 8192;
        // Exactly two parts around a small x pass, each from 1 to 8192: 540x960 gives (540, 960),
        // while 540, 540x960x2 and 0x960 are refused.
        if (given.Tokens is [var token] && token.Value.Split('x') is [var wide, var high]
            && int.TryParse(wide, out var width) && int.TryParse(high, out var height)
            && width is > 0 and <= maxSide && height is > 0 and <= maxSide) return (width, height);
        // The error keeps the action from running, so the null below isn't taken for a missing
        // --size.
        given.AddError("--size takes a width and a height in pixels, as in 540x960.");
        return null;
    }
}
