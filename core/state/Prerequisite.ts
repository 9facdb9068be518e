/** Something that is loaded before work can begin, such as the list behind a picker. */
export interface Prerequisite {
  loading?: boolean;
  /** Nothing of it is there, and nothing is on its way. */
  failed?: boolean;
  retry?: () => void;
}
