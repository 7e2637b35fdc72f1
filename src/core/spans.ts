/** In milliseconds, as all times of the server are. */
export const hour = 3_600_000;
export const day = 24 * hour;
