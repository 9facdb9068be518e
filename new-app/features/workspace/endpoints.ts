/*
 * Holds the codes of the order kinds and the request that reports a total and the latest creation
 * time for each of them.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, OptionalFigure, OptionalText } from '~/core/api/replyParts';
import { list } from '~/core/api/takes';

/**
 * Text and not numbers, as the page compares them with the reply's `modelType` by `===`.
 */
export const TaskModelType = { repair: '10', flaw: '20', patrol: '30', clean: '40' } as const;

const TasksInfo = z.object({ modelType: AsText, totalRecords: OptionalFigure, latestCreatedTime: OptionalText });

/** Of one organisation, or of all that the user sees. */
export const getTasksInfo = endpoint({
  name: ['workspace', 'tasks-info'],
  via: 'olderMicro',
  method: 'get',
  path: 'dnp-energy-microservice-business/dnp/home/workbench/list',
  send: (orgNo?: string) => ({ query: { orgNo } }),
  take: list(TasksInfo),
});
