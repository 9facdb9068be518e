import { FIRST_DAY, HOUR } from '../clock';
import { noise } from '../noise';

const { ceil, cos, floor, min, sin, PI } = Math;

/** Waves in an hour, and their parts of the ripple. The last makes a value move between two polls. */
const WAVES = [1, 2, 5, 97];
const PARTS = [0.4, 0.3, 0.2, 0.1];

/** At the full and the half hour every wave is at 0, and at a quarter to it is the opposite of what it is at a quarter past. */
const SWING_BY_QUARTER = [0, 1, 0, -1];
const atQuarterPast = (waves: number) => SWING_BY_QUARTER[waves % 4]!;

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
    let swing = 0;
    for (let quarter = start; quarter < end; quarter += 1) {
      const hour = quarter >> 2;
      const part = quarter & 3;
      if (!part || quarter === start) swing = this.ripple(seed, hour, atQuarterPast);
      const line = shares[hour]! + ((shares[hour + 1]! - shares[hour]!) * part) / 4;
      sums[quarter - firstQuarter]! += capacity * (line + swing * SWING_BY_QUARTER[part]!);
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
