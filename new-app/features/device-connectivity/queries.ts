/*
 * Binds the terminal endpoints to their arguments as cached queries; the two by id take an object
 * but pass on only the bare id.
 */
import { queryOf } from '~/core/api/call';

import { getTerminalBindingList, getTerminalDetail, getTerminalList, getTerminalOnlineRate } from './endpoints';

export const queryTerminalOnlineRate = (params?: object) => queryOf(getTerminalOnlineRate, params);

export const queryTerminalList = (params: object) => queryOf(getTerminalList, params);

export const queryTerminalDetail = ({ id }: { id: string }) => queryOf(getTerminalDetail, id);

export const queryTerminalBindingList = ({ id }: { id: string }) => queryOf(getTerminalBindingList, id);
