// Instruments. Each adds a note or a stroke to a track.
#pragma once

#include "tools/sound/synth.h"

namespace synth {

struct Note {
  float at, held;  // seconds
  float midi;
  float loud = 1;
  float pan = 0;
};

// Detuned saws or pulses through a filter that opens and closes: pads, basses, plucks, leads, brass.
struct Analog {
  int voices = 2;     // on each side
  float detune = 10;  // cents between the outermost
  float width = 1;    // 0: the same on both sides
  float pulse = 0;    // 0 saws; else a pulse's width
  float sub = 0;      // a sine an octave below
  Envelope loudness{0.005f, 0.3f, 0.6f, 0.1f};
  float cutoff = 900;   // Hz, for a middle C; higher notes are brighter
  float opens = 2;      // octaves that the filter opens at first
  float closes = 0.2f;  // seconds until it has closed again
  float resonance = 0.25f;
  float drive = 0;
  float vibrato = 0;  // cents, after a moment
  float gain = 0.2f;

  void Play(Stereo& track, const Note& note, float brighter = 1) const;
};

// One sine bends another: bells, glass, electric pianos.
struct Metal {
  float ratio = 3.5f, bend = 3, bendFades = 0.4f;
  float second = 1;  // ratio of a second, quieter pair
  Envelope loudness{0.002f, 1.2f, 0, 0.8f};
  float gain = 0.2f;

  void Play(Stereo& track, const Note& note) const;
};

void Kick(Stereo& track, float at, float loud = 1, float low = 46, float punch = 1);
void Snare(Stereo& track, float at, float loud = 1, float tone = 190);
void Clap(Stereo& track, float at, float loud = 1);
void Hat(Stereo& track, float at, float loud = 1, float seconds = 0.04f, float pan = 0.2f);
void Tom(Stereo& track, float at, float loud, float midi, float pan);
void Crash(Stereo& track, float at, float loud = 1, float seconds = 2.2f);
void Boom(Stereo& track, float at, float loud = 1);                 // a deep hit with a long tail
void Rise(Stereo& track, float at, float seconds, float loud = 1);  // wind that climbs towards a new part

}  // namespace synth
