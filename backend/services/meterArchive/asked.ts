import { refuse, refusingBy, type Call, type Handler } from '../../answer';
import { rest } from '../../rest';
import { deviceUnder, equipmentOf, type ClassName, type Equipment } from '../../world/equipment';
import { findByCode, roomOf } from '../../world/meterArchive';
import { chainTo, orgs } from '../../world/organisations';

/** The archive's methods by their names. A write gives nothing, and is answered with `status` 1; a refusal with 0 and `msg`. */
export function scanAndFile(methods: Record<string, Handler>): void {
  for (const [name, handler] of Object.entries(methods)) {
    rest.post(
      `rest-service/QVZ/ScanAndFile/${name}`,
      refusingBy(
        msg => ({ status: 0, msg }),
        call => handler(call) ?? { status: 1, msg: '' },
      ),
    );
  }
}

const words: Partial<Record<ClassName, string>> = { COMMMETER: '表计', COMMTERM: 'DCU', SwitchRoom: '配电室' };

export function askedDevice({ user, number }: Call, name: string, className: ClassName): Equipment {
  const device = deviceUnder(user.orgNo, number(name));
  return device?.className === className ? device : refuse(`${words[className]}不存在或无权操作`);
}

/** All of a class that an organisation and those under it have. Beyond one customer, a label says whose it is. */
export function askedDevices({ user, args }: Call, name: string, className: ClassName) {
  const orgNo = String(args[name] || user.orgNo);
  if (!chainTo(orgNo).some(org => org.orgNo === user.orgNo)) refuse('单位不存在或无权查看');
  const labelOf = ({ name: own, orgNo: owner }: Equipment) => {
    const whose = orgs.get(owner)?.abbreviation ?? '';
    return owner === orgNo || own.startsWith(whose) ? own : `${whose} ${own}`;
  };
  return { devices: equipmentOf(orgNo, className), labelOf };
}

export function askedCode({ text }: Call, name: string, length: number, own?: Equipment): string {
  const code = text(name);
  if (code.length !== length) refuse(`编码应为${length}位`);
  return (findByCode(code) ?? own) === own ? code : refuse('该编码已建档');
}

/** The customer and the room, as both kinds of record name them. */
export function whereabouts(device: Equipment) {
  const room = roomOf(device);
  return { yhmc: device.orgNo, yhmcName: orgs.get(device.orgNo)?.orgName, pds: room?.id.toString(), pdsName: room?.name };
}
