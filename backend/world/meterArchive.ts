import { codesOf } from './codes';
import { childrenOf, equipment, wayTo, type Equipment } from './equipment';

/** What the archive knows of a meter or a concentrator beside its name and its code. */
export interface Filing {
  readonly modelId: string;
  /** Where it is not the room of what it hangs on. */
  readonly roomId?: number;
  readonly cabinetId?: number;
  readonly channelId?: string;
  readonly ct?: number;
  readonly pt?: number;
}

declare module './equipment' {
  interface Equipment {
    readonly filing?: Filing;
  }
}

export const channels = [
  { id: '3076401', name: '专线通道一' },
  { id: '3076402', name: '专线通道二' },
  { id: '3076403', name: '无线专网通道' },
  { id: '3076405', name: '4G直连通道' },
];

const DIRECT_MODELS = ['KRV3300X', 'KRV3300X-1'];

/** Such a meter reports by itself, and has a code of 14 characters in place of 12. */
export const isDirect = (modelId: string) => DIRECT_MODELS.includes(modelId);

/** A meter's code begins with the sign of its model. */
const modelsByPrefix: Record<string, string> = {
  KX: 'KRV3300X',
  KY: 'KRV3300X-1',
  KA: 'KRV3200',
  KB: 'KRV3100',
  32: 'KRV3200',
  33: 'KRV3300X',
};

export const modelIdOfCode = (code: string): string | undefined => modelsByPrefix[code.slice(0, 2).toUpperCase()];

export const modelOf = (type: 'METERMODEL' | 'ZDXH', modelId?: string) => codesOf(type).find(({ value }) => value === modelId);

export const findByCode = (code: string) => [...equipment().values()].find(({ identifier }) => identifier === code);

/** For what stands on a roof, its PV station. */
export const roomOf = ({ id, filing }: Equipment) =>
  equipment().get(filing?.roomId ?? 0) ?? wayTo(id).find(({ className }) => className === 'SwitchRoom' || className === 'EpowerSystem');

export const cabinetsIn = (roomId?: number) => childrenOf(roomId ?? 0).filter(({ className }) => className === 'SCREEN');
