export const LEVELS = [1, 2, 3, 4, 5, 6] as const;
export const HEADING_ELEMENTS = 'h1,h2,h3,h4,h5,h6';
