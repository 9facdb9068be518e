/*
 * Defines seven kinds of ticket, two for work and five for switching and safety measures, each
 * pairing a kind from the services with its code, number prefix, people by step and demo data. The
 * demo's textsOf supplies the texts. permittedOverhaul reuses overhaul but replaces hasPassed:
 * 'qf' is always passed, and any other step counts as passed once 'xk' is. The notes are therefore
 * there from the start, while executed measures and the daily period appear after the permit
 * rather than after 'zj'. What pictured returns is spread last, so its keys win over those of
 * overhaul.
 */
import { backBrake } from '~/services/safe-production-standard/kinds/backBrake';
import { backBrakeNetwork } from '~/services/safe-production-standard/kinds/backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from '~/services/safe-production-standard/kinds/backBrakeNew';
import { safetyPrecaution } from '~/services/safe-production-standard/kinds/safetyPrecaution';
import { stationFirst } from '~/services/safe-production-standard/kinds/stationFirst';
import { stationSecond } from '~/services/safe-production-standard/kinds/stationSecond';

import { defineTickets } from '../tickets/defineTickets';
import type { Work } from '../tickets/seedTickets';
import { feederSwitching, issuedSwitching, pictured, precautions, pvSwitching, substationSwitching } from '../tickets/switchingTexts';
import { liveTest, overhaul } from './workTickets';

/** Here the notes come from the office with the ticket, and measures and work follow the permit. */
const permittedOverhaul = (work: Work) => ({
  ...overhaul({ ...work, hasPassed: step => step === 'qf' || work.hasPassed('xk') }),
  ...pictured(work, 'transformer.jpg'),
});

/**
 * Spread first into a demo, so that a later key can override it, as backBrakeNetwork does with
 * site 'Line'. The const assertion keeps 'Substation' a literal type instead of widening it to
 * string.
 */
const inSubstation = { site: 'Substation', atEachStep: 4, mostlyMine: true } as const;
/**
 * Four kinds share this one object, so a change here reaches the safety measures and the new,
 * network and photovoltaic switching tickets together.
 */
const reviewed = { sh: ['tjshr'], zj: ['tjzjr'] };
const aboutWork = ['substation_name', 'dev_name'];
/**
 * Extends aboutWork, so a field added there also reaches the three kinds that use this list.
 */
const aboutOperation = [...aboutWork, 'czrw'];

/** The tickets of the standard substation service, and the PV service's switching ticket. */
export const standardTickets = {
  stationFirst: defineTickets({
    kind: stationFirst,
    code: 'PTM_BDYZGZP_LC',
    title: '变电站第一种工作票',
    prefix: 'YZ',
    messageKind: 'ptm_bdyzgzp',
    about: aboutWork,
    whose: { qf: ['tjqfr'], js: ['tjjsr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
    demo: { ...inSubstation, seed: 1621, textsOf: permittedOverhaul },
  }),
  stationSecond: defineTickets({
    kind: stationSecond,
    code: 'PTM_BDEZGZP_LC',
    title: '变电站第二种工作票',
    prefix: 'EZ',
    messageKind: 'ptm_bdezgzp',
    about: aboutWork,
    whose: { qf: ['tjqfr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
    demo: { ...inSubstation, seed: 1622, textsOf: liveTest },
  }),
  backBrake: defineTickets({
    kind: backBrake,
    code: 'PTM_BDDZCZP_LC',
    title: '倒闸操作票',
    prefix: 'DZ',
    messageKind: 'ptm_bddzczp',
    about: aboutOperation,
    whose: { xk: ['tjxkr'], zj: ['czy'] },
    demo: { ...inSubstation, seed: 1701, ledByMe: true, textsOf: issuedSwitching },
  }),
  safetyPrecaution: defineTickets({
    kind: safetyPrecaution,
    code: 'PTM_AQCSCZP_LC',
    title: '安全措施操作票',
    prefix: 'AQCS',
    messageKind: 'ptm_aqcsczp',
    about: aboutOperation,
    whose: reviewed,
    demo: { ...inSubstation, seed: 1702, textsOf: precautions },
  }),
  backBrakeNew: defineTickets({
    kind: backBrakeNew,
    code: 'PTM_NEW_BDDZCZP_LC',
    title: '变电倒闸操作票',
    prefix: 'BDDZ',
    about: aboutOperation,
    whose: reviewed,
    demo: { ...inSubstation, seed: 1703, textsOf: substationSwitching },
  }),
  backBrakeNetwork: defineTickets({
    kind: backBrakeNetwork,
    code: 'PTM_PWDZCZP_LC',
    title: '配网倒闸操作票',
    prefix: 'PWDZ',
    about: ['xl_name', 'dev_name', 'czrw'],
    whose: reviewed,
    demo: { ...inSubstation, site: 'Line', seed: 1704, textsOf: feederSwitching },
  }),
  backBrakePhotovoltaic: defineTickets({
    kind: backBrakePhotovoltaic,
    code: 'PVM_DZCZP_LC',
    title: '光伏倒闸操作票',
    prefix: 'GFDZ',
    about: ['epowersystem_name', 'dev_name', 'czrw'],
    whose: reviewed,
    demo: { seed: 1705, site: 'EpowerSystem', atEachStep: 12, mostlyMine: true, textsOf: pvSwitching },
  }),
};

/**
 * The keys are dropped here, and the tickets keep the order in which they are declared above.
 */
export default Object.values(standardTickets);
