import { Injectable } from '@angular/core';
import { Device } from '@capacitor/device';

@Injectable({ providedIn: 'root' })
export class DeviceInfoService {
  async getUniqueDeviceId(): Promise<string> {
    return (await Device.getId()).identifier;
  }
}
