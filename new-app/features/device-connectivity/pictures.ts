import { vectorPicture } from '~/new-app/main/vectorPicture';

/** A box with two aerials. */
export const SvgIcDevice = vectorPicture(
  '#027BDE',
  'M4.5 12h15a1.5 1.5 0 0 1 1.5 1.5v5a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 18.5v-5A1.5 1.5 0 0 1 4.5 12z',
  'M7 12 5.5 4.5M17 12l1.5-7.5M6.5 16h.01M9.5 16h.01M14 16h3.5M9.5 6.5a3.5 3.5 0 0 1 5 0M12 9h.01',
);

/** A meter. */
export const SvgIcBinding = vectorPicture(
  '#027BDE',
  'M7 2.5h10a2 2 0 0 1 2 2V17a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V4.5a2 2 0 0 1 2-2z',
  'M8.5 6.5h7v4h-7zM9 14.5h.01M12 14.5h3M9 19v2.5M15 19v2.5',
);
