/** Pink, yellow, green, blue and lilac. */
export const WORKSHOP_PALETTE = [0xf79d9d, 0xffd077, 0x9bd5a7, 0x8ac7e6, 0xc7a5e7] as const;
