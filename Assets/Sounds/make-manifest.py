#!/usr/bin/env python3
"""Writes manifest.asset from the banks. Run it after every change of a bank or of its media."""
import json
import re
import sys
from pathlib import Path

sys.dont_write_bytecode = True  # the folder is content
from media_length import seconds

HERE = Path(__file__).parent
BANKS = HERE / "Banks"


def name_id(name):
    """As SoundIds.Of in the sound engine."""
    value = 2166136261
    for byte in name.encode():
        value = (value ^ byte) * 16777619 & 0xFFFFFFFF
    return max(value, 1)


def read_bank(path):
    """JSON with comments, and with commas after last items. Texts stay as they are, whatever they hold."""
    text = path.read_text(encoding="utf-8-sig")
    for unwanted in r"//[^\n]*|/\*.*?\*/", r",(?=\s*[]}])":
        text = re.sub(r'("(?:\\.|[^"\\])*")|' + unwanted, lambda found: found[1] or re.sub(".", " ", found[0]), text, flags=re.S)
    try:
        return json.loads(text)
    except json.JSONDecodeError as error:
        sys.exit(f"{path}({error.lineno}): {error.msg}")


def find_media(name, language):
    """The file and its language."""
    localised = BANKS / "Media" / language / f"{name}.wem"
    return (localised, language) if localised.exists() else (BANKS / "Media" / f"{name}.wem", "SFX")


def reached(bank, name):
    """A sound or container, and all that it can play."""
    node = bank["sounds"][name]
    yield node
    for case in node.get("cases", {}).values():
        yield from reached(bank, case)


def media_names(nodes):
    for node in nodes:
        media = node.get("media", [])
        yield from [media] if isinstance(media, str) else media


def main():
    banks, files, placeholders = {}, {}, set()
    for path in sorted(BANKS.glob("*.bnk")) + sorted(BANKS.glob("*/*.bnk")):
        bank = read_bank(path)
        language = "SFX" if path.parent == BANKS else path.parent.name
        events = []
        for name, actions in bank.get("events", {}).items():
            nodes = [node for action in actions if "play" in action for node in reached(bank, action["play"])]
            media = {name: find_media(name, language) for name in media_names(nodes)}
            endless = any(node.get("loop") or node.get("input") or "state" in node for node in nodes)
            events.append({
                "ID": name_id(name), "Name": name, "DurationType": "Infinite" if endless else "OneShot",
                "Duration": 0 if endless else round(max((seconds(file) for file, _ in media.values()), default=0), 3),
                "MaxAttenuation": max((node.get("range", 0) for node in nodes), default=0)})
            placeholders.update(node["external"] for node in nodes if "external" in node)
            for file_id, (file, file_language) in media.items():
                entry = {"FileID": file_id, "Language": file_language, "AudioSampleFileName": file.name, "EventList": []}
                files.setdefault((file_id, file_language), entry)["EventList"].append(name)
        banks.setdefault(bank["name"], {
            "ID": name_id(bank["name"]), "SoundBankName": bank["name"], "isLocalized": language != "SFX", "EventList": events})

    init = read_bank(BANKS / "Init.bnk")
    groups = lambda kind: [{"GroupName": name, "ValueNames": values} for name, values in init.get(kind, {}).items()]
    manifest = {
        "SoundBankList": list(banks.values()), "StreamedFileInfos": list(files.values()),
        "SwitchGroups": groups("switches"), "StateGroups": groups("states"), "RTPCs": list(init["parameters"]),
        "ExternalSources": [{"Name": name} for name in sorted(placeholders)], "AudioDevices": ["System"]}

    # A line for each record.
    lists = [f'  "{key}": [\n' + ",\n".join("    " + json.dumps(item) for item in items) + "\n  ]" for key, items in manifest.items()]
    text = re.sub(r'(?<=[\[,]) ?(\{"ID": \d+, "Name")', r"\n      \1", ",\n".join(lists))
    (HERE / "manifest.asset").write_text('// Written by make-manifest.py.\n{\n  "class": "WwiseBanksManifest",\n' + text + "\n}\n")


main()
