import { workflowKinds } from '~/services/workflow/workflowKinds';

/** The kinds of tasks that the user can choose from, each with the flow codes that the server knows it by. */
export const flows = Object.entries(workflowKinds).flatMap(([key, { chip, color, countColor, screens }]) =>
  chip && screens ? [{ key, text: chip, color, countColor, codes: Object.keys(screens) }] : [],
);

export const allFlows: readonly string[] = flows.map(({ key }) => key);

export const codesOf = (keys: readonly string[]) =>
  flows
    .filter(({ key }) => keys.includes(key))
    .flatMap(({ codes }) => codes)
    .join();
