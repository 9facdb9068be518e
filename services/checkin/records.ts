import type { Coordinate } from '~/core/device/coordinate';

export interface CheckInLocation extends Coordinate {
  address: string;
  /** The name of a place that the user chose instead of the located one. */
  title?: string;
  city?: string;
}

/** A check-in on its way to the server. */
export interface CheckInValues {
  /** When the button was pressed, in milliseconds. */
  time: number;
  location: CheckInLocation;
  /** The organisation that it is for; the server is not told of it. */
  target: { id: string; name: string };
  work: string;
  workDesc: string;
  remark?: string;
  attachments?: string[];
}

/** A check-in as the history has it. */
export interface CheckInRecord {
  id?: string;
  userName?: string;
  userNo?: string;
  userAvatar?: string;
  time: number;
  /** Without a position its degrees are no numbers. */
  location: Coordinate & { address?: string };
  work?: string;
  workDesc?: string;
  remark?: string;
  attachments?: string[];
  /** How often that user checked in on that day. */
  count?: number;
}
