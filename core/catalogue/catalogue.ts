/** An address with the parameters for its screen, which may be of any kind. */
export interface Link {
  pathname: string;
  params?: Readonly<Record<string, unknown>>;
}

/** A screen as the catalogues of both generations offer it. */
export interface CatalogueItem {
  key: string;
  name: string;
  /** A screen's name or path; of several, the first one opens. */
  route?: string | readonly string[];
  /** Opens in place of `route`. */
  href?: string | Link;
  /** The page of the provider's web platform that the user must be allowed to open, compared as exact text. */
  permission?: string;
  /** Finds the item, as its name does. */
  keywords?: string;
  /** Offered to nobody. */
  unavailable?: boolean;
}

/** Whether the user may open the item. */
export const isOffered = ({ unavailable, permission }: CatalogueItem, holds: (permission: string) => boolean) =>
  !unavailable && (!permission || holds(permission));

/** The words between the blanks; any of them finds an item. */
export const keywordsIn = (text: string) => text.split(/\s+/).filter(Boolean);

export const matches = ({ name, keywords = '' }: CatalogueItem, words: readonly string[]) =>
  !words.length || words.some(word => name.includes(word) || keywords.includes(word));

/** The groups with those of their members that pass the test; groups left without any are dropped. */
export const keepMembers = <Name extends string, Group extends Readonly<Record<Name, readonly unknown[]>>>(
  groups: readonly Group[],
  name: Name,
  passes: (member: Group[Name][number]) => boolean,
): Group[] => groups.map(group => ({ ...group, [name]: group[name].filter(passes) })).filter(group => group[name].length > 0);
