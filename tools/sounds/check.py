"""Measures all sounds, writes table.txt, and fails if a sound breaks a rule."""
import importlib
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor

import numpy as np

import effects
import master

out = pathlib.Path("../../assets/sounds")
files = sorted(out.glob("*.ogg"), key=lambda f: f.stem.lower())
alias_rows = [line.split() for line in (out / "aliases.txt").read_text().splitlines() if line[:1].isalpha()]
aliases = {row[0]: row[2].split("|") for row in alias_rows}
faults = [f"{name}: no file {file}.ogg" for name, named in aliases.items() for file in named if not (out / f"{file}.ogg").exists()]


def measure(file):
    """The file's row for the table, and its faults."""
    x = master.read_ogg(file)
    name = file.stem
    found = []
    seconds = len(x) / master.RATE
    peak = master.db(np.abs(x).max())
    loud = np.abs(x).max(axis=1) > np.abs(x).max() * 0.003
    if peak > -3:
        found.append(f"peak {peak:.1f} dB")
    if np.argmax(loud) > 0.01 * master.RATE:
        found.append("starts late")
    if name in effects.SOUNDS:
        level, about, _ = effects.SOUNDS[name]
        heard = master.loudness(x[:, 0])
        if abs(heard - level) > 1:
            found.append(f"loudness {heard:.1f} dB instead of {level}")
        if level == effects.UI and seconds >= 0.25:
            found.append(f"{seconds:.2f} s is long for a button")
    elif not pathlib.Path(f"scores/{name}.py").exists():
        about = "made elsewhere"
        heard = master.loudness(x[:, 0])
    else:
        score = importlib.import_module(f"scores.{name}")
        about = score.ABOUT
        heard = master.lufs(x)
        if abs(heard - score.LOUDNESS) > 0.25:
            found.append(f"loudness {heard:.1f} LUFS instead of {score.LOUDNESS}")
        if not name.endswith("Jingle") and np.abs(x[0] - x[-1]).max() > np.abs(np.diff(x, axis=0)).max() / 4:
            found.append("the loop has a seam")
    if (name in effects.SOUNDS or name.endswith("Jingle")) and np.abs(x[-40:]).max() > 0.004:
        found.append("ends with a click")
    return f"{name:<34}{seconds:6.2f} s {peak:6.1f} {heard:6.1f}   {about}", [f"{name}: {f}" for f in found]


with ThreadPoolExecutor() as pool:
    rows = list(pool.map(measure, files))
size = sum(f.stat().st_size for f in files) / 1e6
if size > 9:
    faults.append(f"{size:.1f} MB is more than 9")
faults += [fault for _, found in rows for fault in found]
pathlib.Path("table.txt").write_text(
    "Written by ./build. Peak in dBFS; loudness in dB as heard: of an effect its loudest tenth of a second, of music LUFS.\n\n"
    f"{'file':<34}{'length':>8} {'peak':>6} {'loud':>6}   what it is\n" + "\n".join(row for row, _ in rows) + "\n")
print(f"{len(files)} files, {size:.1f} MB, {len(aliases)} names", *faults, sep="\n")
sys.exit(bool(faults))
