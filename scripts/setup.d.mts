export const root: string;
export function run(command: string, ...args: string[]): void;
export function installPackages(): void;
export function findChromium(): string | undefined;
export function installChromium(): void;
