/*
 * Describes the requests for terminals: the online rate, the list, one terminal's details and its
 * bound devices. The first two send their parameters as a JSON body, the other two send an id in
 * the query of a GET.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsNumber, AsText, OptionalFigure, OptionalText } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';
import { Figure, PD_MANAGEMENT } from '~/new-app/features/pdom/replyFields';

const IOT = 'elm-microservice-business/elm/iot';

/**
 * Called without parameters it still sends an empty object as the body, not none.
 */
const inBody = (params: object = {}) => ({ json: params });

/** In percent; null where there is no terminal. */
export const getTerminalOnlineRate = endpoint({
  name: ['device-connectivity', 'online-rate'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/dcu/getOnlineRate`,
  send: inBody,
  take: entity(Figure),
});

/**
 * Only devId is not optional, since the list uses it as key and as the route to the details.
 * Fields that are not named here are kept.
 */
const TerminalInfoSchema = z.looseObject({
  devId: AsText,
  devName: OptionalText,
  protocol: OptionalText,
  /** May end in a fraction of a second. */
  lastReadTime: OptionalText,
  /** "正常" or "离线". */
  status: OptionalText,
  subburoName: OptionalText,
  factoryId: OptionalText,
});
export type TerminalInfo = z.infer<typeof TerminalInfoSchema>;

export const getTerminalList = endpoint({
  name: ['device-connectivity', 'list'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/dcu/getDcuList`,
  send: inBody,
  take: list(TerminalInfoSchema),
});

/**
 * The id and sourceAddr are the fields not marked optional; the page has to cope with the absence
 * of the others.
 */
const TerminalDetailSchema = z.looseObject({
  id: AsNumber,
  name: OptionalText,
  serialNumber: OptionalText,
  xhName: OptionalText,
  subburoName: OptionalText,
  enable: OptionalText,
  statusName: OptionalText,
  macName: OptionalText,
  channelName: OptionalText,
  commAddress: OptionalText,
  protocolParamTypeName: OptionalText,
  ct: OptionalFigure,
  pt: OptionalFigure,
  sourceAddr: AsText,
});
export type TerminalDetail = z.infer<typeof TerminalDetailSchema>;

/**
 * The const assertion keeps 'micro' and 'get' as literal types, which would widen to string once
 * this object is spread into an endpoint.
 */
const byId = { via: 'micro', method: 'get', send: (id: string) => ({ query: { id } }) } as const;

export const getTerminalDetail = endpoint({
  ...byId,
  name: ['device-connectivity', 'detail'],
  path: `${IOT}/get`,
  take: entity(TerminalDetailSchema),
});

/**
 * Even the id is optional, so a list of bindings needs another key to fall back on.
 */
const TerminalBindingSchema = z.looseObject({ id: OptionalText, name: OptionalText, classDesc: OptionalText });
export type TerminalBinding = z.infer<typeof TerminalBindingSchema>;

export const getTerminalBindingList = endpoint({
  ...byId,
  name: ['device-connectivity', 'binding-list'],
  path: `${IOT}/business-device/list`,
  take: list(TerminalBindingSchema),
});
