import { z } from 'zod';

import { Label, listIn, listOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import type { Bureau } from '~/core/energy/createUnitSlice';
import { spaceEnergyRow } from '~/core/energy/operationRows';

// The calls of the store's slice, apart from those of the screens: these load with the app.

const Factory = z.object({ id: Label, name: Label, classname: Label, subburo: Label });
export type Factory = z.infer<typeof Factory>;

export const getFactories = spaceEnergyRow<Bureau>('getEnergySpaces').giving(plain(listIn('entities', Factory)));

/** Of the item tree or the department tree. The roots are units. */
export interface TreeNode {
  id: string;
  name: string;
  classname: string;
  childrensize: number;
  children?: TreeNode[];
  subburo?: string;
}

const TreeNode: z.ZodType<TreeNode> = z.object({
  ...Factory.shape,
  childrensize: z.coerce.number().catch(0),
  children: z.lazy(() => listOf(TreeNode)).optional(),
});

export const getSystemTree = spaceEnergyRow<Bureau>('loadSpaceItemTreeData').giving(plain(listIn('spaceitemtreedata', TreeNode)));
export const getDepartmentTree = spaceEnergyRow<Bureau>('loadSpaceDeptTreeData').giving(plain(listIn('spacedepttreedata', TreeNode)));
