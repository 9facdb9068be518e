import { FIRST_DAY, HOUR } from '../clock';
import { noise } from '../noise';

const { ceil, cos, floor, max, min, sin, PI } = Math;

/** An import is looked up at each use, which a loop over millions of hours feels. */
const noiseAt = noise;

/** Waves in an hour, and their parts of the ripple. The last makes a value move between two polls. */
const WAVES = [1, 2, 5, 97];
const PARTS = [0.4, 0.3, 0.2, 0.1];

/** The ripple at a quarter past, where the second wave is at 0 and the others at 1. At a quarter to it is the opposite, between them 0. */
const swingOf = (seed: number, hour: number) =>
  PARTS[0]! * noiseAt(seed, hour * 4) + PARTS[2]! * noiseAt(seed, hour * 4 + 2) + PARTS[3]! * noiseAt(seed, hour * 4 + 3);

/** Hours since `FIRST_DAY`, with their fraction. */
export const hoursAt = (time: number) => (time - FIRST_DAY) / HOUR;

/**
 * The share of its capacity that something draws or yields over the years: straight lines from one full hour to the next, and on them
 * a ripple of whole waves. The ripple differs by seed but adds nothing to an hour, so the energy of whole hours is exact and cheap.
 */
export class Profile {
  private shares = new Float32Array();

  constructor(
    /** The shares at the 24 full hours of a day. */
    private readonly sharesOn: (day: number) => readonly number[],
    /** How far the ripple may take a value on a day, as a part of it. */
    private readonly unrestOn: (day: number) => number,
  ) {}

  shareAt(seed: number, time: number): number {
    const hours = hoursAt(time);
    const hour = floor(hours);
    const part = hours - hour;
    const [first, last] = this.endsOf(hour);
    return first + (last - first) * part + this.ripple(seed, hour, waves => sin(2 * PI * waves * part));
  }

  /** Adds `capacity` times the area between two times to `sums`, hour by hour. `sums[0]` stands for `firstHour`. */
  addEnergy(sums: Float64Array, firstHour: number, capacity: number, seed: number, from: number, to: number): void {
    const [start, end] = [hoursAt(from), hoursAt(to)];
    const [startHour, endHour] = [floor(start), floor(end)];
    const shares = this.upTo(endHour + 1);
    const half = capacity / 2;
    for (let hour = startHour; hour < endHour; hour += 1) sums[hour - firstHour]! += half * (shares[hour]! + shares[hour + 1]!);
    if (start > startHour) sums[startHour - firstHour]! -= capacity * this.areaInto(seed, startHour, start - startHour);
    if (end > endHour) sums[endHour - firstHour]! += capacity * this.areaInto(seed, endHour, end - endHour);
  }

  /** Adds `capacity` times the share at each quarter of an hour between two times to `sums`. `sums[0]` stands for `firstQuarter`. */
  addQuarters(sums: Float64Array, firstQuarter: number, capacity: number, seed: number, from: number, to: number): void {
    const [start, end] = [ceil(hoursAt(from) * 4), ceil(hoursAt(to) * 4)];
    const shares = this.upTo(ceil(end / 4) + 1);
    for (let day = floor(start / 96); day * 96 < end; day += 1) {
      const unrest = this.unrestOn(day);
      for (let hour = max(start >> 2, day * 24); hour < day * 24 + 24 && hour * 4 < end; hour += 1) {
        const first = capacity * shares[hour]!;
        const step = (capacity * shares[hour + 1]! - first) / 4;
        const swing = unrest && unrest * capacity * min(shares[hour]!, shares[hour + 1]!) * swingOf(seed, hour);
        const quarter = hour * 4;
        const at = quarter - firstQuarter;
        if (quarter >= start) sums[at]! += first;
        if (quarter + 1 >= start && quarter + 1 < end) sums[at + 1]! += first + step + swing;
        if (quarter + 2 >= start && quarter + 2 < end) sums[at + 2]! += first + 2 * step;
        if (quarter + 3 < end) sums[at + 3]! += first + 3 * step - swing;
      }
    }
  }

  private areaInto(seed: number, hour: number, part: number): number {
    const [first, last] = this.endsOf(hour);
    const ripple = this.ripple(seed, hour, waves => (1 - cos(2 * PI * waves * part)) / (2 * PI * waves));
    return first * part + ((last - first) * part ** 2) / 2 + ripple;
  }

  private ripple(seed: number, hour: number, wave: (waves: number) => number): number {
    const shares = this.upTo(hour + 1);
    const least = min(shares[hour] ?? 0, shares[hour + 1] ?? 0);
    if (!least) return 0;
    let sum = 0;
    for (let at = 0; at < WAVES.length; at += 1) sum += PARTS[at]! * noise(seed, hour * 4 + at) * wave(WAVES[at]!);
    return this.unrestOn(floor(hour / 24)) * least * sum;
  }

  private endsOf(hour: number): [first: number, last: number] {
    const shares = this.upTo(hour + 1);
    return [shares[hour] ?? 0, shares[hour + 1] ?? 0];
  }

  private upTo(hour: number): Float32Array {
    if (hour < this.shares.length) return this.shares;
    const days = floor(hour / 24) + 30;
    const longer = new Float32Array(days * 24);
    longer.set(this.shares);
    for (let day = this.shares.length / 24; day < days; day += 1) longer.set(this.sharesOn(day), day * 24);
    this.shares = longer;
    return longer;
  }
}
