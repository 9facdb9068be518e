import { demoTable } from '../demoTable';
import type { Equipment } from '../equipment';

/** The tag that shows each kind first, and the limit that it then passes. An overload's limit is the device's capacity. */
export const episodeKinds = {
  /** Of a feeder; `level` is the share of its capacity that it draws. */
  overload: { name: '过负荷', tag: 'GEN_Pt' },
  /** Of a transformer and all behind it; `level` in V. */
  lowVoltage: { name: '电压越下限', tag: 'GEN_Ua', limit: 198 },
  /** `level` in ℃. */
  hotCable: { name: '电缆温度过高', tag: 'R1_T', limit: 70 },
  /** Of a fault indicator; `level` is the current to earth, in A. */
  earthFault: { name: '接地故障', tag: 'R4_STATE' },
  /** `level` in mA. */
  leakage: { name: '漏电电流越限', tag: 'GEN_I0', limit: 300 },
  /** The device, and the meters of a concentrator, report nothing new. What they measure goes on. */
  lostLink: { name: '通信中断', tag: 'GEN_STATE' },
  /** Of one inverter, or of a station and so of all of them. */
  stoppedInverter: { name: '逆变器停机', tag: 'GEN_STATE' },
  /** Of an inverter or a station; `level` is the share of the yield that is left. Nobody is told of it. */
  dust: { name: '组件积灰', tag: 'GEN_Pt' },
} satisfies Record<string, { name: string; tag: string; limit?: number }>;

export type EpisodeKind = keyof typeof episodeKinds;

/** A time in which something is wrong with a device. */
export interface Episode {
  kind: EpisodeKind;
  tag: string;
  from: number;
  /** `Infinity` while it goes on. */
  to: number;
  /** Where it takes the curve; see the kinds. */
  level: number;
}

const episodes = demoTable(() => new Map<number, Episode[]>());

export const episodesOf = (device: Equipment): readonly Episode[] => episodes().get(device.id) ?? [];

export const episodeAt = (device: Equipment, kind: EpisodeKind, time: number) =>
  episodesOf(device).find(episode => episode.kind === kind && episode.from <= time && time < episode.to);

/** Without a `tag` it shows at its kind's own, without `to` it goes on. Two of one kind on one device must not overlap. */
export function addEpisode(device: Equipment, episode: Pick<Episode, 'kind' | 'from'> & Partial<Episode>): void {
  episodes().set(device.id, [...episodesOf(device), { tag: episodeKinds[episode.kind].tag, to: Infinity, level: 0, ...episode }]);
}
