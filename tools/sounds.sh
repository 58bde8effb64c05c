#!/usr/bin/env bash
# Makes the game's sounds: iron, drums, a lyre, a horn and wind, all in D minor. Needs sox and lame.
set -euo pipefail
cd "$(dirname "$0")/../assets/sounds"
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

calc() { awk "BEGIN { print $* }"; }

# --- instruments: start in seconds, volume, pitch, length in seconds --------------------------

layers=()
layer() {
  local at=$1 volume=$2
  shift 2
  layers+=(-v "$(calc "$volume / 5")" "|sox -R -n -r 44100 -c 1 -p synth $* pad $at")
}
fade_out() { echo "fade l .002 $1 $(calc "$1 - .002")"; }

# A struck iron bar. Its overtones aren't multiples of the note, and fade sooner.
iron() {
  local mode ratio loud long
  for mode in '1 1 1' '2.756 .6 .7' '5.404 .35 .4' '8.933 .15 .2'; do
    read -r ratio loud long <<<"$mode"
    long=$(calc "$4 * $long")
    layer "$1" "$(calc "$2 * $loud")" "$long sine $(calc "$3 * $ratio")" "$(fade_out "$long")"
  done
}
drum() {
  layer "$1" "$2" "$4 sine $3" "$(fade_out "$4")"
  layer "$1" "$2" ".09 sine $(calc "$3 * 4")/$3" "$(fade_out .09)"
  layer "$1" "$(calc "$2 * .6")" '.14 pinknoise vol .5 lowpass 1500' "$(fade_out .14)"
}
lyre() { layer "$1" "$(calc "$2 * 2")" "$4 pluck $3 vol .5 highpass 90 lowpass 5000 fade h 0 $4 $(calc "$4 * .7")"; }
horn() {
  local s="$4 sawtooth"
  layer "$1" "$2" "$s $3 sawtooth $(calc "$3 * 1.004") sawtooth $(calc "$3 * .997")" \
    "remix 1-3 vol .5 lowpass 1300 lowpass 2400 tremolo 5 12 fade h .09 $4 $(calc "$4 * .45")"
}
# The pitch is the centre of the audible band.
wind() { layer "$1" "$2" "$4 pinknoise vol .5 bandpass $3 2q fade h $(calc "$4 * .45") $4 $(calc "$4 * .5")"; }

# --- output -----------------------------------------------------------------------------------

# Arguments: name, loudness of the loudest moment in dB, size of the reverberating room in percent.
effect() {
  sox -R -m "${layers[@]}" "$work/dry.wav" pad 0 1.5 reverb "$3" 40 "$3" norm -3
  layers=()
  sox "$work/dry.wav" "$work/cut.wav" reverse silence 1 .01 -52d fade t .04 reverse
  encode "$1" "$2" -m m -b 56
}
# The two tracks alternate, so each fades in and out.
track() {
  sox -R -m "${layers[@]}" "$work/dry.wav" remix 1 1 pad 0 4 reverb "$3" 40 100 100 norm -3
  layers=()
  sox "$work/dry.wav" "$work/cut.wav" reverse silence 1 .01 -60d fade h 1 reverse
  encode "$1" "$2" -m j -b 64
}
# Loudness is measured without low frequencies, which phones can't play.
encode() {
  local name=$1 loudness=$2 now
  shift 2
  now=$(sox "$work/cut.wav" -n highpass 120 pad .5 stats 2>&1 | awk '/^RMS Pk/ { print $4 }')
  sox -R "$work/cut.wav" -b 16 "$work/$name.wav" gain "$(calc "$loudness - $now")"
  lame --quiet -q 0 "$@" "$work/$name.wav" "$name.mp3"
}

# Notes of the iron and the horn, in hertz
D2=73.4 A2=110 D3=146.8 F3=174.6 A3=220 D4=293.7 A4=440 D5=587.3 A5=880 D6=1174.7

# --- buttons ----------------------------------------------------------------------------------

iron 0 .5 $A5 .12
drum 0 .3 180 .1
effect button_regular -24 20

iron 0 .6 $D4 .3
drum 0 .7 110 .2
effect button_main_menu -22 35

iron 0 .5 $D5 .14
iron .07 .5 $A4 .2
effect button_close_back -24 20

drum 0 .8 85 .25
iron .02 .3 233 .12
iron .09 .25 247 .12
effect button_locked -22 20

lyre 0 .7 D4 .5
lyre .08 .7 A4 .7
iron .08 .1 $D6 .4
effect button_skills -22 50

# --- screens ----------------------------------------------------------------------------------

# A sword is drawn.
layer 0 .5 ".35 whitenoise vol .5 highpass 2500 lowpass 9000 fade p .28 .35 .06"
iron .3 .35 1320 .9
drum .3 .5 90 .7
effect view_battle_list -18 62

wind 0 .5 700 .9
lyre .1 .7 D3 1.1
lyre .2 .7 A3 1.1
lyre .32 .7 D4 1.1
effect view_adventure_list -19 62

# --- outcomes ---------------------------------------------------------------------------------

drum 0 .5 82 .9
drum .22 .4 82 .9
horn .25 .5 $D3 .4
horn .55 .55 $A3 1.1
horn .55 .35 $D4 1.1
iron .55 .15 $D5 1.2
effect battle_win -18 72

drum 0 .45 73 1
horn .1 .55 $F3 .5
horn .55 .55 $D3 1.1
horn .55 .3 $D2 1.1
drum .55 .4 65 1.2
effect battle_loss -18 72

lyre 0 .7 D4 .8
lyre .11 .7 F4 .8
lyre .22 .7 A4 .9
lyre .33 .8 D5 1.2
drum .33 .5 82 .8
effect adventure_success -18 65

lyre 0 .7 A4 .6
lyre .1 .8 D5 .9
iron .1 .15 $D6 .7
effect general_success -19 55

lyre 0 .8 F3 .4
lyre .14 .8 D3 .6
drum .14 .5 82 .4
effect general_failure -19 50

iron 0 .4 $D5 1.2
iron .16 .4 $A5 1.2
horn .16 .35 $D3 1.2
horn .16 .35 $A3 1.2
drum .16 .4 82 .8
effect achievement -18 72

wind 0 .9 1400 .7
lyre .25 .5 D4 .7
lyre .31 .5 A4 .7
lyre .37 .5 D5 .8
iron .4 .15 $D6 .7
effect attribute_refill -20 55

drum 0 .35 98 .4
drum .15 .35 98 .4
drum .3 .45 82 1
horn .3 .5 $D3 .35
horn .6 .5 $A3 .35
horn .9 .5 $D4 1.2
horn .9 .4 $A3 1.2
horn .9 .4 $D3 1.2
iron .9 .2 $D5 1.3
drum .9 .5 73 1.2
effect level_up -18 72

# --- music: eight bars of four seconds --------------------------------------------------------

for bar in 0 4 8 12 16 20 24 28; do
  drum "$bar" .5 65 1.2
  drum "$(calc "$bar + 2.5")" .25 82 .8
done
for bar in 0 8 16 24; do
  horn "$bar" .2 $D2 7
  horn "$bar" .18 $A2 7
done
horn 14 .2 $F3 2.5
horn 16 .2 $D3 4
melody='
  1:D4 1.5:A3 2:F4 3:E4 4:D4 5:A3 6.5:C4 7:D4
  9:F4 9.5:D4 10:A4 11:G4 12:F4 13:D4 14:E4
  17:D4 17.5:A3 18:F4 19:G4 20:A4 21:C5 22:A4 23:G4
  24:F4 25:E4 26:D4 27:A3 28:D4 28.5:A3 29:D3'
for note in $melody; do lyre "${note%:*}" .5 "${note#*:}" 3; done
track bg_music -26 60

# --- atmosphere: gusts over a fjord, iron somewhere, a horn far away -----------------------------

wind 0 1 350 14
wind 5 .7 800 9
wind 10 1 300 15
wind 15 .6 1000 8
wind 20 1 380 14
wind 24 .7 700 9
iron 7 .05 $D5 3
iron 7.7 .04 $A4 3
iron 22.5 .05 $A4 3
horn 16 .14 $D3 2.5
horn 18 .16 $A3 4
drum 29 .15 55 2
track bg_atmosphere -30 70
